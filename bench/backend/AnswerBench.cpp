// How long the backend's answers hold up a frame, reading and caching included, while a rich player's game starts.
#include <thread>

#include "bench/support/Ratio.h"
#include "engine/assets/Preferences.h"
#include "engine/device/Device.h"
#include "engine/object/ThreadTime.h"
#include "game/backend/caches/PF_Authentication.h"
#include "game/backend/wire/EmbeddedTransport.h"
#include "game/core/GameConst.h"
#include "game/root/GameManager.h"
#include "server/Secrets.h"
#include "server/script/Profiles.h"

namespace game {
namespace {

using Milliseconds = std::chrono::duration<double, std::milli>;

/// Times the client's turn in each frame, from its pump to the system that is made after it.
class Stopwatch final : public System {
public:
    std::chrono::nanoseconds start{0};
    Milliseconds longest{0};

private:
    void Run(Stage stage) override {
        if (stage == Stage::Arrivals) longest = std::max<Milliseconds>(longest, engine::ThreadTime() - start);
    }
};

class TimedTransport final : public EmbeddedTransport {
public:
    TimedTransport() : EmbeddedTransport(UsualOptions()) {}

    void Pump() override {
        Service<Stopwatch>().start = engine::ThreadTime();
        EmbeddedTransport::Pump();
    }
};

Milliseconds LongestTurnOfAStart() {
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / ("rigway-" + server::RandomSecret());
    std::optional<Engine> engine(std::in_place, EngineSettings{.saveFolder = folder, .waitForJobs = false});
    server::MakeProfile("rich", EmbeddedTransport::UsualOptions(), Service<Device>().UniqueId());
    Service<Preferences>().SetInt(GameConst::AUTO_LOGIN_TYPE_KEY, static_cast<int>(AutoLoginType::Guest));
    Service<Preferences>().SetSecret(GameConst::LOGIN_GUEST_TOKEN_KEY, Service<Device>().UniqueId());
    Backend().Use(std::make_unique<TimedTransport>());
    const Stopwatch& stopwatch = Service<Stopwatch>();

    Object::Create("GameManager").Add<GameManager>();
    while (!PlayFabManager::Instance->IsInitialized() || !Backend().IsIdle()) {
        engine->RunFrame(1.0 / 60);
        std::this_thread::sleep_for(std::chrono::milliseconds(8));
    }
    const Milliseconds longest = stopwatch.longest;
    engine.reset();
    std::filesystem::remove_all(folder);
    return longest;
}

void AnswersAtStartUp(benchmark::State& state) {
    std::vector<double> longest;
    for (auto _ : state) longest.push_back(LongestTurnOfAStart().count());
    std::ranges::sort(longest);
    state.counters = {{"longest turn ms, median", longest[longest.size() / 2]}, {"worst", longest.back()}};
}
BENCHMARK(AnswersAtStartUp)->Iterations(7)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game
