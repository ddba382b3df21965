#include "engine/device/Program.h"

#include <ctime>
#include <random>

#include "engine/assets/Assets.h"
#include "engine/assets/Texts.h"
#include "engine/device/Device.h"
#include "engine/device/Machine.h"

namespace engine {
namespace {

std::chrono::minutes LocalOffset() {
    const std::time_t now = std::time(nullptr);
    std::tm local{};
    localtime_r(&now, &local);
    return std::chrono::minutes(local.tm_gmtoff / 60);
}

}  // namespace

EngineSettings SettingsForPlayer() {
    EngineSettings settings{.headless = false};
    std::random_device chance;
    settings.seed = uint64_t(chance()) << 32 | chance();
    settings.utcClock = [] { return std::chrono::floor<std::chrono::milliseconds>(std::chrono::system_clock::now()); };
    settings.localOffset = LocalOffset();
    settings.waitForJobs = false;
    return settings;
}

void SuitDevice() {
    const Device& device = Service<Device>();
    Service<Assets>().SetCacheLimit(size_t(machine::CacheMegabytes(device.Memory())) << 20);
    Service<Texts>().SetDeviceCulture(device.culture);
}

}  // namespace engine
