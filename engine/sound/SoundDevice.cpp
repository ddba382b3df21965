#include "engine/sound/SoundDevice.h"

namespace engine {

void SilentDevice::Start(int voice, VoiceSound sound, const VoiceSettings& settings) {
    started.push_back(sound.key);
    voices[voice] = {std::move(sound), settings};
}

std::vector<std::string> SilentDevice::Heard() const {
    std::vector<std::string> keys;
    for (const auto& voice : voices)
        if (voice) keys.push_back(voice->sound.key);
    std::ranges::sort(keys);
    return keys;
}

const SilentDevice::Voice* SilentDevice::Find(std::string_view key) const {
    for (const auto& voice : voices)
        if (voice && voice->sound.key == key) return &*voice;
    return nullptr;
}

}  // namespace engine
