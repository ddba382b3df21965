#include "engine/sound/DeskDevice.h"

namespace engine {

void DeskDevice::Start(int voice, VoiceSound sound, const VoiceSettings& settings) {
    if (sound.loops) {
        const uint32_t machine = Hand(sound.loops);
        Tell(Order::RunMachine, uint32_t(voice), machine, sound.surrounds, settings);
    } else {
        const uint32_t clip = Hand(sound.recording);
        Tell(Order::PlayClip, uint32_t(voice), clip, sound.fromSeconds, sound.loop, sound.highPass, sound.resonance,
             settings);
    }
}

// What nobody holds any more is never played again.
void DeskDevice::Deliver() {
    std::erase_if(known, [this](const auto& entry) {
        const bool isGone = entry.first.expired();
        if (isGone) Tell(Order::Forget, entry.second);
        return isGone;
    });
    SendOrders();
}

void DeskDevice::SendOrders() {
    if (!orders.bytes.empty()) Send(std::exchange(orders.bytes, {}));
}

uint32_t DeskDevice::Hand(const std::shared_ptr<const Recording>& recording) {
    const auto [entry, isNew] = known.try_emplace(recording, lastNumber + 1);
    if (!isNew) return entry->second;
    SendOrders();
    const auto& [sampleRate, channels, frames, rounds, lead, samples, compressed] = *recording;
    Tell(Order::KeepClip, ++lastNumber, sampleRate, channels, frames, rounds, lead, samples, compressed);
    SendOrders();
    return lastNumber;
}

uint32_t DeskDevice::Hand(const std::shared_ptr<const Loops>& loops) {
    const auto [entry, isNew] = known.try_emplace(loops, lastNumber + 1);
    if (!isNew) return entry->second;
    ++lastNumber;
    for (const auto& [centre, onLoad, sampleRate, samples] : loops->layers) {
        SendOrders();
        Tell(Order::KeepLayer, lastNumber, centre, onLoad, sampleRate, samples);
    }
    for (int part = 0; part < WhineCount; ++part) {
        SendOrders();
        const auto& [centre, onLoad, sampleRate, samples] = loops->whines[part];
        Tell(Order::KeepWhine, lastNumber, Whine(part), centre, onLoad, sampleRate, samples);
    }
    SendOrders();
    return lastNumber;
}

}  // namespace engine
