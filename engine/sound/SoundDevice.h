// Where sound goes. The mixer decides what is heard, how loud and for how long; a device only makes it audible.
#pragma once

#include "engine/object/Maths.h"
#include "engine/sound/AudioClip.h"

namespace engine {

/// A recording that lies in memory as samples, or else a feed.
struct VoiceSound {
    std::string key;
    std::shared_ptr<const Recording> recording;
    double fromSeconds = 0;
    bool loop = false;
    std::unique_ptr<Feed> feed;
};

struct VoiceSettings {
    float gain = 0;
    float pitch = 1;
    float side = 0;  // -1 left .. 1 right
    bool reverberates = false;
    bool fadesSlowly = false;  // when it is stopped: in the time of a hand at the knob, not within milliseconds

    bool operator==(const VoiceSettings&) const = default;
};

struct Reverb {
    float strength = 0;  // 0..1
    float decaySeconds = 1.5f;

    bool operator==(const Reverb&) const = default;
};

class SoundDevice {
public:
    static constexpr int VoiceCount = 32;

    virtual ~SoundDevice() = default;

    virtual void Start(int voice, VoiceSound sound, const VoiceSettings& settings) = 0;
    /// Glides there within a few milliseconds.
    virtual void Adjust(int voice, const VoiceSettings& settings) = 0;
    /// Fades out. The voice is free at once.
    virtual void Stop(int voice) = 0;
    /// The sound is over by the mixer's clock; what is left of it on the device is still heard. The voice is free.
    virtual void RingOut(int voice) = 0;

    virtual void SetReverb(const Reverb& reverb) = 0;
    virtual void SetPaused(bool paused) = 0;
    /// It has been unplugged, and will not sound again.
    virtual bool IsLost() const { return false; }
};

/// Makes no sound, and shows what it was told.
class SilentDevice final : public SoundDevice {
public:
    struct Voice {
        VoiceSound sound;
        VoiceSettings settings;
    };

    void Start(int voice, VoiceSound sound, const VoiceSettings& settings) override;
    void Adjust(int voice, const VoiceSettings& settings) override { voices[voice]->settings = settings; }
    void Stop(int voice) override { voices[voice].reset(); }
    void RingOut(int voice) override { voices[voice].reset(); }
    void SetReverb(const Reverb& value) override { reverb = value; }
    void SetPaused(bool value) override { paused = value; }

    /// The keys of what sounds now, sorted.
    std::vector<std::string> Heard() const;
    /// Null if it does not sound.
    const Voice* Find(std::string_view key) const;

    std::array<std::optional<Voice>, VoiceCount> voices;
    std::vector<std::string> started;  // keys, in order
    Reverb reverb;
    bool paused = false;
};

/// A real device that mixes into memory when it is asked to, for measuring.
class OfflineDevice : public SoundDevice {
public:
    static constexpr int SampleRate = 44100;

    /// Left and right take turns.
    virtual void Render(std::span<float> samples) = 0;
};

// Null if the machine has none. The library sounds one at a time, so the last must have ended before.
std::unique_ptr<SoundDevice> OpenSpeakers();
std::unique_ptr<OfflineDevice> OpenOfflineDevice();

}  // namespace engine
