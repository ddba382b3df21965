// What all sounding components share: how loud they are, and how that depends on where the listener is.
#pragma once

#include "engine/object/Curve.h"
#include "engine/object/Object.h"

namespace engine {

class Playback;

/// What has one volume. Master lies on all others.
ENUM(SoundGroup, Master, Music, Effects, Radio, Cab, Traffic, Interface, Wipers);

/// The fields may be changed at any time; the change is heard in the same frame, gliding.
class SoundEmitter : public Component {
public:
    SoundEmitter();
    ~SoundEmitter() override;

    /// The share of its volume that is heard at a distance.
    float GainAt(float distance) const;

    float volume = 1;        // 0..1
    float pitch = 1;         // also how fast its time runs
    float spatialBlend = 0;  // 0: everywhere alike; 1: wholly from its place
    float minDistance = 1;   // metres; full volume within
    float maxDistance = 500;
    /// Gain over distance ÷ maxDistance. Without keys it is minDistance ÷ distance, ending in silence at maxDistance.
    Curve rollOff;
    float doppler = 0.5f;
    SoundGroup group = SoundGroup::Effects;
    FIELDS(SoundEmitter, volume, pitch, spatialBlend, minDistance, maxDistance, rollOff, doppler, group)

protected:
    void Created() override;
    void Destroyed() override;
    /// Once a frame, before voices are shared out.
    virtual void BeforeMixing() {}

    std::vector<std::unique_ptr<Playback>> playbacks;

private:
    friend class Mixer;

    float DopplerPitch(float distance);

    std::optional<float> lastDistance;
    float recedingSpeed = 0;  // metres a second
};

}  // namespace engine
