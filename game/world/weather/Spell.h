// What one weather puts into the air: rain or snow, a bank of fog, lightning, the sun's flares, and its sound.
#pragma once

#include "engine/render/Light.h"
#include "engine/render/Sky.h"
#include "engine/render/effects/ParticleSystem.h"
#include "engine/sound/AudioSource.h"
#include "records/rules/WeatherCondition.h"

namespace game {

/// On a fog volume: gives it a material of its own, and lets that thicken from nothing.
class Fog final : public Component {
public:
    explicit Fog(float fadeSeconds) : fadeSeconds(fadeSeconds) {}

    /// Gives FogMat to every renderer below.
    void SetMat() const;
    void SetShare(float share) const;

    Handle<Material> FogMat;

private:
    void Created() override;

    Color full;
    float fadeSeconds;
    double madeAt = Time::Now();
};

/// While the sky blends from one weather to the next there is something of both.
class Spell final : public Component {
public:
    Spell(WeatherCondition weather, Sky& sky) : weather(weather), sky(sky) {}

    void BringFog(float fadeSeconds);
    void LetFall();
    /// Of all that it brings, 0..1.
    float Share() const { return share; }
    void SetShare(float value);
    /// Under a roof nothing falls or blows, and nothing is heard.
    void Shelter(bool sheltered) const;
    void PlaySound(bool inCab);
    /// Once a frame, when the camera has moved. The fog lies at the truck's height, if there is one.
    void Follow(const Object* truck) const;

    const WeatherCondition weather;

private:
    void Created() override;
    void Destroyed() override;
    void MoveStorm(const Object& eye, float ground) const;

    Ref<Sky> sky;
    float share = 0;
    Ref<ParticleSystem> currentWeatherParticle;
    int mostParticles = 0;
    Ref<Fog> currentFog;
    Ref<Object> storm;
    Ref<LensFlare> sunnyLensFlares, sunnyLensFlaresInside;
    Ref<AudioSource> sound;
    float fullVolume = 0;
};

}  // namespace game
