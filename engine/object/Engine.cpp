#include "engine/object/Engine.h"

#include "engine/object/Jobs.h"
#include "engine/object/Scene.h"
#include "engine/object/Schedulers.h"

namespace engine {

Engine::Engine(EngineSettings given) : settings(std::move(given)), random(settings.seed) {
    ASSERT(!current, "there is one engine at a time");
    current = this;
    Time::state = {.scale = 1};
    // Made first, so that they end last.
    Service<Jobs>();
    Service<Phases>();
    Service<Routines>();
    Service<Timers>();
    Service<Scenes>();
}

Engine::~Engine() {
    // Whatever may hold on to something of a system goes while all systems are still there.
    Service<Scenes>().DestroyEverything();
    Service<Routines>().StopAll();
    Service<Timers>().StopAll();
    StopAllTweens();
    Service<Jobs>().Abandon();
    Service<Phases>().FreeTheDead();

    while (!systems.empty()) {
        OwnedSystem last = std::move(systems.back());
        systems.pop_back();
        delete last.system.release();
        *last.slot = nullptr;
    }
    current = nullptr;
}

Engine& Engine::Current() {
    ASSERT(current, "an engine is running");
    return *current;
}

void Engine::Adopt(System* system, System*& slot) {
    slot = system;
    systems.push_back({std::unique_ptr<System>(system), &slot});
}

}  // namespace engine
