#include "engine/sound/SoundEmitter.h"

#include "engine/sound/Mixer.h"
#include "engine/sound/Playback.h"

namespace engine {
namespace {

constexpr float SpeedOfSound = 343;     // metres a second
constexpr float FastestMotion = 100;    // anything faster is a jump or a cut of the camera
constexpr float SpeedSmoothing = 0.1f;  // seconds
constexpr float FadingShare = 0.25f;    // of the range, at its far end

}  // namespace

SoundEmitter::SoundEmitter() = default;

SoundEmitter::~SoundEmitter() = default;

void SoundEmitter::Created() { Service<Mixer>().emitters.push_back(this); }

void SoundEmitter::Destroyed() { playbacks.clear(); }

float SoundEmitter::GainAt(float distance) const {
    if (!rollOff.keys.empty())
        return Lerp(1, Clamp01(rollOff.Evaluate(InverseLerp(0, maxDistance, distance))), spatialBlend);
    if (distance <= minDistance) return 1;
    const float fade = 1 - InverseLerp(1 - FadingShare, 1, InverseLerp(minDistance, maxDistance, distance));
    return Lerp(1, minDistance / distance * fade, spatialBlend);
}

float SoundEmitter::DopplerPitch(float distance) {
    const float seconds = Time::Delta();
    const float speed = lastDistance && seconds > 0 ? (distance - *lastDistance) / seconds : 0;
    lastDistance = distance;
    if (std::abs(speed) < FastestMotion) recedingSpeed = Lerp(recedingSpeed, speed, Time::RealDelta() / SpeedSmoothing);
    return SpeedOfSound / std::max(SpeedOfSound + recedingSpeed * doppler * Clamp01(spatialBlend), SpeedOfSound / 2);
}

}  // namespace engine
