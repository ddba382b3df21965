#include "engine/sound/mixing/Desk.h"

namespace engine {
namespace {

constexpr size_t ChannelCount = VoiceCount * 2;  // sounds that fade or ring out need one, too

std::shared_ptr<const Recording> ReadClip(ByteReader& orders) {
    Recording clip;
    orders.Read(clip.sampleRate, clip.channels, clip.frames, clip.rounds, clip.lead, clip.samples, clip.compressed);
    return std::make_shared<const Recording>(std::move(clip));
}

Loop ReadLoop(ByteReader& orders) {
    Loop loop;
    orders.Read(loop.centre, loop.onLoad, loop.sampleRate, loop.samples);
    return loop;
}

}  // namespace

Desk::Desk(int sampleRate) : echo(sampleRate) {
    while (channels.size() < ChannelCount) channels.emplace_back(sampleRate);
}

void Desk::Obey(ByteSpan orders) {
    for (ByteReader reader(orders); reader.Remaining() > 0;) Obey(reader.Get<Order>(), reader);
}

void Desk::Obey(Order order, ByteReader& orders) {
    const auto number = orders.Get<uint32_t>();  // of a voice or a sound
    const auto machine = [&]() -> Loops& {
        std::shared_ptr<Loops>& loops = machines[number];
        if (!loops) loops = std::make_shared<Loops>();
        return *loops;
    };
    switch (order) {
        case Order::KeepClip: clips[number] = ReadClip(orders); break;
        case Order::KeepLayer: machine().layers.push_back(ReadLoop(orders)); break;
        case Order::KeepWhine: {
            const auto part = orders.Get<Whine>();
            machine().whines[part] = ReadLoop(orders);
            break;
        }
        case Order::Forget: clips.erase(number), machines.erase(number); break;
        case Order::PlayClip: PlayClip(number, orders); break;
        case Order::RunMachine: RunMachine(number, orders); break;
        case Order::Adjust: voices[number]->Adjust(orders.Get<VoiceSettings>()); break;
        case Order::Stop: std::exchange(voices[number], nullptr)->FadeOut(); break;
        case Order::RingOut: std::exchange(voices[number], nullptr)->RingOut(); break;
        case Order::Echo: echo.Set(orders.Get<Reverb>()); break;
    }
}

void Desk::PlayClip(uint32_t voice, ByteReader& orders) {
    const auto clip = orders.Get<uint32_t>();
    const auto fromSeconds = orders.Get<double>();
    const bool loops = orders.Get<bool>();
    const auto highPass = orders.Get<float>(), resonance = orders.Get<float>();
    std::unique_ptr<Feed> feed = engine::PlayClip(clips.at(clip), fromSeconds, loops);
    if (highPass > 0) feed = HighPassed(std::move(feed), highPass, resonance);
    Start(voice, std::move(feed), orders.Get<VoiceSettings>(), fromSeconds > 0);
}

void Desk::RunMachine(uint32_t voice, ByteReader& orders) {
    const std::shared_ptr<const Loops> loops = machines.at(orders.Get<uint32_t>());
    const bool surrounds = orders.Get<bool>();
    const auto settings = orders.Get<VoiceSettings>();
    if (!voices[voice]) return Start(voice, engine::RunMachine(loops, surrounds), settings);
    voices[voice]->Exchange(loops);
    voices[voice]->Adjust(settings);
}

void Desk::Start(uint32_t voice, std::unique_ptr<Feed> feed, const VoiceSettings& settings, bool inTheMiddle) {
    auto channel = std::ranges::find_if(channels, &Channel::IsFree);
    if (channel == channels.end()) channel = std::ranges::find_if(channels, &Channel::IsEnding);
    channel->Start(std::move(feed), settings, inTheMiddle);
    voices[voice] = &*channel;
}

void Desk::Mix(std::span<float> samples) {
    mix.assign(samples.size() / 2, Frame(0));
    echoing.assign(mix.size(), Frame(0));
    for (Channel& channel : channels) channel.Mix(mix, echoing);
    echo.Mix(echoing, mix);
    for (size_t i = 0; i < mix.size(); ++i) {
        samples[2 * i] = mix[i].x;
        samples[2 * i + 1] = mix[i].y;
    }
}

}  // namespace engine
