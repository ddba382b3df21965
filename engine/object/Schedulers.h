// The lists that a frame works through: components, routines, timers, tweens. Only this folder sees them.
#pragma once

#include <deque>

#include "engine/object/Engine.h"
#include "engine/object/Object.h"
#include "engine/object/Recycled.h"

namespace engine {

enum class Phase { Physics, Frame, FrameEnd };

/// Calls components in the order in which they started, and keeps the memory of the destroyed until the frame ends.
class Phases final : public System {
public:
    ~Phases() override { FreeTheDead(); }

    void Join(Component& component);
    void Leave(Component& component);
    void MarkIdle(Component& component, Phase phase);

    void StartWaiting();
    void Call(Phase phase);

    void Bury(Object& object) { deadObjects.push_back(&object); }
    void Bury(Component& component) { deadComponents.push_back(&component); }
    void FreeTheDead();

private:
    struct PhaseList {
        std::vector<Component*> components;
        bool hasBlanks = false;
    };

    void Leave(Component& component, int phase);
    void CloseUp(int phase);

    PhaseList lists[3];
    std::vector<Ref<Component>> waitingForStart;
    std::vector<Object*> deadObjects;
    std::vector<Component*> deadComponents;
};

struct RunningRoutine : Recycled {
    Routine routine;
    Component* owner;
    Life life = Life::Begin();
    std::coroutine_handle<> innermost;
    Wait* wait = nullptr;
    Wait::Moment moment = Wait::Moment::Frame;
    uint64_t waitsSince = 0;  // the count of its moment when the wait began
    bool isInStartingCall = true;
    bool isExecuting = false;
};

class Routines final : public System {
public:
    ~Routines() override { StopAll(); }

    RoutineHandle Start(Routine routine, Component* owner);
    void Stop(RunningRoutine& routine);
    void StopOf(const Component& owner);
    void StopAll();

    void BeginFrame();
    void Resume(Wait::Moment moment);
    void NoteWait(Wait& wait, std::coroutine_handle<> waiting, Wait::Moment moment);
    bool IsInStartingCall() const { return executing && executing->isInStartingCall; }

private:
    void Execute(RunningRoutine& routine, const std::invocable auto& step);

    std::vector<std::unique_ptr<RunningRoutine>> running;
    RunningRoutine* executing = nullptr;
    uint64_t counts[3] = {};  // of each moment
};

class Timers final : public System {
public:
    ~Timers() override { StopAll(); }

    TimerHandle Start(const TimerSettings& settings, std::function<void()> operation);
    void Step();
    void StopAll();

private:
    struct Timer {
        TimerSettings settings;
        std::function<void()> operation;
        double due;
        Life life = Life::Begin();
    };

    std::deque<Timer> timers;  // stay in place while an operation adds more
};

void StepTweens();
void StopAllTweens();

/// The clocks add up steps that are no exact fractions; a wait of so many whole steps must not take one more.
inline constexpr double ClockTolerance = 1e-5;

}  // namespace engine
