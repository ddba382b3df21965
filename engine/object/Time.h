// The clocks, as the frame that is running sees them, and timers on them.
#pragma once

#include <chrono>
#include <cstdint>
#include <functional>

#include "engine/object/Ref.h"

namespace engine {

using UtcTime = std::chrono::sys_time<std::chrono::milliseconds>;

class Time {
public:
    static constexpr float PhysicsStep = 0.02f;
    static constexpr float LongestFrame = 0.1f;

    /// Game seconds that this frame covers; inside a physics step, that step.
    static float Delta() { return state.inPhysicsStep ? PhysicsStep : state.delta; }
    /// The same without jitter.
    static float SmoothDelta() { return state.smoothDelta; }
    /// Like Delta, but not slowed by pause or time scale.
    static float RealDelta() { return state.realDelta; }
    /// Game seconds since the start.
    static double Now() { return state.now; }
    /// Real seconds since the start, long frames counted in full.
    static double RealNow() { return state.realNow; }
    static int64_t FrameCount() { return state.frames; }

    /// 0 is pause: no physics step, no game time.
    static float Scale() { return state.scale; }
    static void SetScale(float scale) { state.scale = scale > 0 ? scale : 0; }

    /// How far the frame lies between the last two physics steps, 0..1.
    static float PhysicsBlend() { return float(state.unsimulated) / PhysicsStep; }

    static UtcTime Utc();
    /// Local time minus UTC.
    static std::chrono::minutes LocalOffset();

private:
    friend class Engine;

    struct State {
        float delta, smoothDelta, realDelta, scale;
        double now, realNow, unsimulated;
        int64_t frames;
        bool inPhysicsStep;
    };
    static inline State state{.scale = 1};
};

class TimerHandle {
public:
    TimerHandle() = default;
    explicit TimerHandle(Life life) : life(life) {}

    bool IsRunning() const { return !life.IsEndless() && life.IsAlive(); }
    void Stop() const { life.End(); }

private:
    Life life;
};

struct TimerSettings {
    float seconds = 0;
    bool repeats = false;
    bool realTime = false;
    Life owner;  // the timer ends with it
};

/// Components use their own After and Every.
TimerHandle StartTimer(const TimerSettings& settings, std::function<void()> operation);

}  // namespace engine
