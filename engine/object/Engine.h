// The running engine: its settings, its systems, and the frame. There is one at a time; each test makes its own.
#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <vector>

#include "engine/object/Folders.h"
#include "engine/object/Random.h"
#include "engine/object/Time.h"

namespace engine {

/// The places in a frame at which systems work. Loop.cpp shows what lies between them.
enum class Stage {
    Input,
    Pointers,
    Arrivals,
    BeforePhysicsStep,
    Simulation,
    AfterPhysics,
    Navigation,
    Animation,
    Cameras,
    Layout,
    Sound,
    Draw,
    Present,
    CleanUp,
};

/// One part of the engine that exists once: the physics world, the renderer, the assets.
class System {
public:
    System() = default;
    System(const System&) = delete;
    virtual ~System() = default;

    /// Called for every stage; a system picks its own.
    virtual void Run(Stage stage) {}
};

struct EngineSettings {
    bool headless = true;  // no window and no sound device; pictures only when asked for
    int width = 1280;      // pixels
    int height = 720;
    std::filesystem::path assetFolder = AssetFolder();
    std::filesystem::path saveFolder;  // the player's files; empty: nothing is kept beyond the run
    uint64_t seed = 1;
    std::function<UtcTime()> utcClock;    // empty: a fixed noon plus the real time of the frames
    std::chrono::minutes localOffset{0};  // local time minus UTC
    bool waitForJobs = true;  // a frame waits for work on other threads, so runs repeat and never race ahead of it
};

class Engine {
public:
    explicit Engine(EngineSettings settings = {});
    /// Destroys every object, then the systems, the last made first.
    ~Engine();
    Engine(const Engine&) = delete;

    static Engine& Current();

    /// One whole frame, after so many real seconds.
    void RunFrame(double realSeconds);

    EngineSettings settings;
    Random random;
    bool isInBackground = false;  // the player looks elsewhere: frames only listen and deliver, and no time passes

private:
    template <class T>
    friend T& Service();

    struct OwnedSystem {
        std::unique_ptr<System> system;
        System** slot;
    };

    void Adopt(System* system, System*& slot);
    void RunStage(Stage stage);
    void AdvanceClocks(double realSeconds);
    void RunPhysicsSteps();
    void RunBackgroundFrame();

    static inline Engine* current = nullptr;
    std::vector<OwnedSystem> systems;
};

template <class T>
inline System* systemOf = nullptr;

/// The engine's one T, made at first use. A system that needs another until its own end asks for it when it is made.
template <class T>
T& Service() {
    if (!systemOf<T>) [[unlikely]]
        Engine::Current().Adopt(new T(), systemOf<T>);
    return static_cast<T&>(*systemOf<T>);
}

/// Null if nobody has needed it yet, or it is gone.
template <class T>
T* ExistingService() {
    return static_cast<T*>(systemOf<T>);
}

}  // namespace engine
