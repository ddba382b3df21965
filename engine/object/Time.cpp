#include "engine/object/Time.h"

#include "engine/object/Schedulers.h"

namespace engine {
namespace {

double Clock(const TimerSettings& settings) { return settings.realTime ? Time::RealNow() : Time::Now(); }

}  // namespace

UtcTime Time::Utc() {
    using namespace std::chrono;
    const auto& clock = Engine::Current().settings.utcClock;
    return clock ? clock() : sys_days(2027y / June / 15) + 12h + round<milliseconds>(duration<double>(RealNow()));
}

std::chrono::minutes Time::LocalOffset() { return Engine::Current().settings.localOffset; }

TimerHandle StartTimer(const TimerSettings& settings, std::function<void()> operation) {
    return Service<Timers>().Start(settings, std::move(operation));
}

void Timers::StopAll() {
    for (const Timer& timer : timers) timer.life.End();
    timers.clear();
}

TimerHandle Timers::Start(const TimerSettings& settings, std::function<void()> operation) {
    timers.push_back({settings, std::move(operation), Clock(settings) + settings.seconds});
    return TimerHandle(timers.back().life);
}

void Timers::Step() {
    for (size_t i = 0, count = timers.size(); i < count; ++i) {
        Timer& timer = timers[i];
        if (!timer.settings.owner.IsAlive()) timer.life.End();
        const double now = Clock(timer.settings);
        if (!timer.life.IsAlive() || now < timer.due - ClockTolerance) continue;

        if (!timer.settings.repeats) timer.life.End();
        // It keeps its beat, but does not make up for the turns that a long frame has swallowed.
        timer.due += timer.settings.seconds;
        if (timer.due <= now) timer.due = now + timer.settings.seconds;
        timer.operation();
    }
    std::erase_if(timers, [](const Timer& timer) { return !timer.life.IsAlive(); });
}

}  // namespace engine
