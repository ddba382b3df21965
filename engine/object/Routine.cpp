#include "engine/object/Routine.h"

#include "engine/object/Schedulers.h"

namespace engine {

void Wait::Suspend(std::coroutine_handle<> waiting, Moment moment) {
    Service<Routines>().NoteWait(*this, waiting, moment);
}

bool Wait::IsInStartingCall() { return Service<Routines>().IsInStartingCall(); }

RoutineHandle::RoutineHandle(RunningRoutine* routine) : routine(routine), life(routine->life) {}

bool RoutineHandle::IsRunning() const { return routine && life.IsAlive(); }

void RoutineHandle::Stop() {
    if (IsRunning()) Service<Routines>().Stop(*routine);
}

RoutineHandle StartRoutine(Routine routine, Component* owner) {
    return Service<Routines>().Start(std::move(routine), owner);
}

Seconds::Seconds(float seconds) : end(Time::Now() + seconds - ClockTolerance) {}
bool Seconds::IsOver() { return Time::Now() >= end; }

RealSeconds::RealSeconds(float seconds) : end(Time::RealNow() + seconds - ClockTolerance) {}
bool RealSeconds::IsOver() { return Time::RealNow() >= end; }

Frames::Frames(int count) : last(Time::FrameCount() + count) {}
bool Frames::IsOver() { return Time::FrameCount() >= last; }

void Routines::Execute(RunningRoutine& routine, const std::invocable auto& step) {
    RunningRoutine* outer = std::exchange(executing, &routine);
    routine.isExecuting = true;
    try {
        step();
        if (const std::exception_ptr& exception = routine.routine.coroutine.promise().exception)
            std::rethrow_exception(exception);
    } catch (const std::exception& failure) {
        const Component* owner = routine.owner;
        LOG_ERROR("A routine", owner ? Concat(" of ", owner->Type().Name(), " on ", owner->Owner().Path()) : "",
                  " failed: ", failure.what());
        Stop(routine);
    }
    routine.isExecuting = false;
    executing = outer;

    const bool ownerRests = routine.owner && (routine.owner->ending || !routine.owner->Owner().IsActiveInHierarchy());
    if (!routine.life.IsAlive() || routine.routine.coroutine.done() || ownerRests) Stop(routine);
}

RoutineHandle Routines::Start(Routine routine, Component* owner) {
    if (!routine) return {};
    running.push_back(std::make_unique<RunningRoutine>(RunningRoutine{{}, std::move(routine), owner}));
    RunningRoutine& started = *running.back();
    const RoutineHandle handle(&started);
    if (owner) ++owner->routineCount;
    Execute(started, [&started] { started.routine.coroutine.resume(); });
    started.isInStartingCall = false;
    return handle;
}

void Routines::Stop(RunningRoutine& routine) {
    if (routine.life.IsAlive() && routine.owner) --routine.owner->routineCount;
    routine.life.End();
    // One that stops itself runs on to its next wait.
    if (!routine.isExecuting) routine.routine = {};
}

void Routines::StopOf(const Component& owner) {
    for (size_t i = 0; i < running.size() && owner.routineCount > 0; ++i)
        if (running[i]->owner == &owner) Stop(*running[i]);
}

void Routines::StopAll() {
    for (size_t i = 0; i < running.size(); ++i) Stop(*running[i]);
}

void Routines::BeginFrame() {
    ++counts[int(Wait::Moment::Frame)];
    std::erase_if(running, [](const auto& routine) { return !routine->life.IsAlive(); });
}

void Routines::NoteWait(Wait& wait, std::coroutine_handle<> waiting, Wait::Moment moment) {
    executing->wait = &wait;
    executing->innermost = waiting;
    executing->moment = moment;
    executing->waitsSince = counts[int(moment)];
}

void Routines::Resume(Wait::Moment moment) {
    if (moment != Wait::Moment::Frame) ++counts[int(moment)];
    for (size_t i = 0; i < running.size(); ++i) {
        RunningRoutine& routine = *running[i];
        if (!routine.life.IsAlive() || routine.moment != moment || routine.waitsSince == counts[int(moment)]) continue;
        Execute(routine, [&routine] {
            if (routine.wait->IsOver() && routine.life.IsAlive()) routine.innermost.resume();
        });
    }
}

}  // namespace engine
