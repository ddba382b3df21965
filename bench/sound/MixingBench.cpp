// One second of sound with eight trucks (engine, tyres, turbo), against as many plain loops on the bare device.
#include "bench/support/Ratio.h"
#include "engine/assets/Assets.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/LayeredLoops.h"
#include "engine/sound/Mixer.h"

namespace engine {
namespace {

constexpr int trucks = 8, framesInSecond = 50;
constexpr const char* plainLoops[] = {"roll_asphalt", "turbo"};

void RenderFrame(OfflineDevice& device) {
    float samples[2 * OfflineDevice::sampleRate / framesInSecond];
    device.Render(samples);
    benchmark::DoNotOptimize(samples);
}

LayeredLoops& AddTruck(Vec3 position) {
    Object& truck = Object::Create("Truck");
    truck.SetPosition(position);
    for (const char* key : plainLoops) {
        AudioSource& source = truck.Add<AudioSource>();
        source.clip = Service<Assets>().LoadNow<AudioClip>(key);
        source.loop = true;
        source.spatialBlend = 1;
        source.Play();
    }
    LayeredLoops& motor = truck.Add<LayeredLoops>();
    motor.loops = Service<Assets>().LoadNow<LoopSet>("engine_nordic_outside");
    return motor;
}

void EightTrucks(benchmark::State& state) {
    Engine engine;
    std::unique_ptr<OfflineDevice> opened = OpenOfflineDevice();
    OfflineDevice& device = *opened;
    Service<Mixer>().UseDevice(std::move(opened));
    std::vector<Ref<LayeredLoops>> motors;
    for (int i = 0; i < trucks; ++i) motors.push_back(AddTruck({4 * i - 14, 0, 6}));
    for (auto _ : state) {
        for (int frame = 0; frame < framesInSecond; ++frame) {
            for (const Ref<LayeredLoops>& motor : motors)
                motor->inputs = {.value = 700.0f + 25.0f * frame, .onLoad = frame < 40};
            engine.RunFrame(1.0 / framesInSecond);
            RenderFrame(device);
        }
    }
}
BENCHMARK(EightTrucks)->Unit(benchmark::kMillisecond);

void PlainLoops(benchmark::State& state) {
    Engine engine;
    const std::unique_ptr<OfflineDevice> device = OpenOfflineDevice();
    const Handle<AudioClip> clip = Service<Assets>().LoadNow<AudioClip>(plainLoops[0]);
    for (int voice = 0; voice < trucks * int(1 + std::size(plainLoops)); ++voice)
        device->Start(voice, {.recording = clip->recording, .loop = true}, {.gain = 0.1f, .pitch = 1.1f});
    for (auto _ : state)
        for (int frame = 0; frame < framesInSecond; ++frame) RenderFrame(*device);
}
BENCHMARK(PlainLoops)->Unit(benchmark::kMillisecond);

RATIO(EightTrucks, PlainLoops);

}  // namespace
}  // namespace engine
