// One second of sound with eight trucks (engine, tyres, turbo), against as many plain loops on the bare device.
#include "bench/support/Ratio.h"
#include "engine/assets/Assets.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/DeskDevice.h"
#include "engine/sound/LayeredLoops.h"
#include "engine/sound/Mixer.h"

namespace engine {
namespace {

constexpr int Trucks = 8, FramesInSecond = 50;
constexpr const char* LoopKeys[] = {"roll_asphalt", "turbo"};

void RenderFrame(OfflineDevice& device) {
    float samples[2 * OfflineDevice::SampleRate / FramesInSecond];
    device.Render(samples);
    benchmark::DoNotOptimize(samples);
}

LayeredLoops& AddTruck(Vec3 position) {
    Object& truck = Object::Create("Truck");
    truck.SetPosition(position);
    for (const char* key : LoopKeys) {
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
    auto opened = std::make_unique<OfflineDevice>();
    OfflineDevice& device = *opened;
    Service<Mixer>().UseDevice(std::move(opened));
    std::vector<Ref<LayeredLoops>> motors;
    for (int i = 0; i < Trucks; ++i) motors.push_back(AddTruck({4 * i - 14, 0, 6}));
    for (auto _ : state) {
        for (int frame = 0; frame < FramesInSecond; ++frame) {
            for (const Ref<LayeredLoops>& motor : motors)
                motor->inputs = {.value = 700.0f + 25.0f * frame, .onLoad = frame < 40};
            engine.RunFrame(1.0 / FramesInSecond);
            RenderFrame(device);
        }
    }
}
BENCHMARK(EightTrucks)->Unit(benchmark::kMillisecond);

void PlainLoops(benchmark::State& state) {
    Engine engine;
    OfflineDevice device;
    const Handle<AudioClip> clip = Service<Assets>().LoadNow<AudioClip>(LoopKeys[0]);
    for (int voice = 0; voice < Trucks * int(1 + std::size(LoopKeys)); ++voice)
        device.Start(voice, {.recording = clip->recording, .loop = true}, {.gain = 0.1f, .pitch = 1.1f});
    for (auto _ : state)
        for (int frame = 0; frame < FramesInSecond; ++frame) RenderFrame(device);
}
BENCHMARK(PlainLoops)->Unit(benchmark::kMillisecond);

RATIO(EightTrucks, PlainLoops);

}  // namespace
}  // namespace engine
