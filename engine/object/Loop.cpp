// One frame, top to bottom.
#include "engine/object/Engine.h"

#include "engine/object/Jobs.h"
#include "engine/object/Schedulers.h"

namespace engine {

void Engine::RunFrame(double realSeconds) {
    Phases& components = Service<Phases>();
    Routines& routines = Service<Routines>();
    if (isInBackground) return RunBackgroundFrame();
    AdvanceClocks(realSeconds);
    routines.BeginFrame();

    RunStage(Stage::Input);
    RunStage(Stage::Pointers);

    Service<Jobs>().Deliver();
    RunStage(Stage::Arrivals);
    components.StartWaiting();

    RunPhysicsSteps();
    RunStage(Stage::AfterPhysics);

    components.StartWaiting();
    components.Call(Phase::Frame);
    routines.Resume(Wait::Moment::Frame);
    Service<Timers>().Step();
    StepTweens();

    RunStage(Stage::Navigation);
    RunStage(Stage::Animation);
    RunStage(Stage::Cameras);
    components.Call(Phase::FrameEnd);

    RunStage(Stage::Layout);
    RunStage(Stage::Sound);
    RunStage(Stage::Draw);
    RunStage(Stage::Present);

    routines.Resume(Wait::Moment::EndOfFrame);
    components.FreeTheDead();
    RunStage(Stage::CleanUp);
}

// Fingers let go, saves that are under way arrive, and a window that is uncovered gets its picture back.
void Engine::RunBackgroundFrame() {
    RunStage(Stage::Input);
    RunStage(Stage::Pointers);
    Service<Jobs>().Deliver();
    RunStage(Stage::Arrivals);
    RunStage(Stage::Layout);
    RunStage(Stage::Draw);
    RunStage(Stage::Present);
}

void Engine::RunPhysicsSteps() {
    constexpr int MostSteps = 10;
    Time::State& time = Time::state;
    for (int step = 0; step < MostSteps && time.unsimulated >= Time::PhysicsStep - ClockTolerance; ++step) {
        if (time.scale == 0) return;
        time.unsimulated = std::max(0.0, time.unsimulated - Time::PhysicsStep);
        time.inPhysicsStep = true;
        RunStage(Stage::BeforePhysicsStep);
        Service<Phases>().Call(Phase::Physics);
        Service<Routines>().Resume(Wait::Moment::PhysicsStep);
        RunStage(Stage::Simulation);
        time.inPhysicsStep = false;
    }
    time.unsimulated = std::fmod(time.unsimulated, Time::PhysicsStep);
}

// A hitch costs the game some of its time. Where all frames are long it would cost a slow phone's player a part of his
// speed, while his hunger grows by the clock.
void Engine::AdvanceClocks(double realSeconds) {
    constexpr float SlowPhones = 0.2f, Unevenness = 1.5f;  // seconds; of the usual frame
    Time::State& time = Time::state;
    const float longest = Clamp(Unevenness * time.smoothDelta, Time::LongestFrame, SlowPhones);
    time.realDelta = std::min(float(realSeconds), longest);
    time.delta = time.realDelta * time.scale;
    time.smoothDelta = time.frames == 0 ? time.delta : Lerp(time.smoothDelta, time.delta, 0.2f);
    time.realNow += realSeconds;
    time.now += time.delta;
    time.unsimulated += time.delta;
    ++time.frames;
}

void Engine::RunStage(Stage stage) {
    for (size_t i = 0; i < systems.size(); ++i) systems[i].system->Run(stage);
}

}  // namespace engine
