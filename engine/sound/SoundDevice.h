// Where sound goes. The mixer decides what is heard, how loud and for how long; a device only makes it audible.
#pragma once

#include "engine/object/Maths.h"
#include "engine/sound/mixing/Orders.h"
#include "engine/sound/mixing/Recording.h"

namespace engine {

/// A clip, or else the loops of a running machine.
struct VoiceSound {
    std::string key;
    std::shared_ptr<const Recording> recording;
    double fromSeconds = 0;
    bool loop = false;
    float highPass = 0, resonance = 1;  // Hz; 0 is none
    std::shared_ptr<const Loops> loops;
    bool surrounds = false;  // the listener, instead of having a place
};

class SoundDevice {
public:
    virtual ~SoundDevice() = default;

    /// Where a machine runs, its loops are exchanged.
    virtual void Start(int voice, VoiceSound sound, const VoiceSettings& settings) = 0;
    /// Glides there within a few milliseconds.
    virtual void Adjust(int voice, const VoiceSettings& settings) = 0;
    /// Fades out. The voice is free at once.
    virtual void Stop(int voice) = 0;
    /// The sound is over by the mixer's clock; what is left of it on the device is still heard. The voice is free.
    virtual void RingOut(int voice) = 0;

    virtual void SetReverb(const Reverb& reverb) = 0;
    virtual void SetPaused(bool paused) = 0;
    /// What it has been told since the last time is heard from now on.
    virtual void Deliver() {}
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

/// Null while the machine has none.
std::unique_ptr<SoundDevice> OpenSpeakers();
/// Looking for them may take its time.
extern const double SecondsBetweenSearches;

}  // namespace engine
