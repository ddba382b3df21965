// Everything that is heard.
//
//   AudioSource, AudioClip   clips, played from objects
//   LayeredLoops, LoopSet    a running engine, blended from loops
//   ReverbZone               echo under roofs
//   Mixer                    volumes of the groups, the listener, and who gets one of the 32 voices
//   SoundDevice              the speakers; without a window a silent device that tests can read
//   DeskDevice, mixing/      what makes one sound of all
//
//     AudioSource& horn = truck.Add<AudioSource>();
//     horn.spatialBlend = 1;
//     horn.PlayOnce(Handle<AudioClip>("horn_000"));
//     Service<Mixer>().SetVolume(SoundGroup::Master, 0.5f);
//
// Sounds run on real time: pausing the game leaves them alone, losing the window holds them. The mixer's clock says
// when one is over, so that happens in the same frame on every device. Where there are more sounds than voices the
// quietest go on unheard, and come back at the right place.
#pragma once

#include "engine/object/Engine.h"
#include "engine/object/EnumTable.h"
#include "engine/sound/SoundDevice.h"
#include "engine/sound/SoundEmitter.h"

namespace engine {

class ReverbZone;

class Mixer final : public System {
public:
    Mixer();
    ~Mixer() override;

    /// 0..1. Master is the listener's volume: it lies on all others.
    void SetVolume(SoundGroup group, float volume) { volumes[size_t(group)] = Clamp01(volume); }
    float Volume(SoundGroup group) const { return volumes[size_t(group)]; }

    /// While this is unset the listener sits on the main camera; without one it stays where it was.
    Ref<Object> listener;
    Vec3 ListenerPosition() const { return listenerPosition; }

    /// Null while a real device is in use.
    SilentDevice* Silent() { return dynamic_cast<SilentDevice*>(device.get()); }
    /// What sounds already goes on there.
    void UseDevice(std::unique_ptr<SoundDevice> other);

    /// In the last frame.
    int VoicesInUse() const { return int(audible.size()); }

private:
    friend class Playback;
    friend class ReverbZone;
    friend class SoundEmitter;

    struct Candidate {
        Playback* playback;
        VoiceSettings settings;
        float claim;
    };

    void Run(Stage stage) override;
    void FindSpeakers();
    void Pause();
    void Resume();
    void FollowListener();
    void Advance(SoundEmitter& emitter, double seconds);
    VoiceSettings SettingsOf(SoundEmitter& emitter) const;
    void ShareOutVoices();
    void GiveVoice(const Candidate& candidate);
    void FreeVoice(Playback& playback, void (SoundDevice::*end)(int));
    void FollowZones();

    std::unique_ptr<SoundDevice> device;
    std::array<Playback*, VoiceCount> voices{};
    std::vector<Ref<SoundEmitter>> emitters;
    std::vector<const ReverbZone*> zones;
    std::vector<Candidate> audible;
    std::array<float, CountOf<SoundGroup>()> volumes;
    Vec3 listenerPosition{0};
    Quat listenerRotation{1, 0, 0, 0};
    Reverb reverb;
    std::optional<double> mixedUntil;  // real seconds
    double nextSearch = 0;             // for speakers
};

}  // namespace engine
