// What one weather puts into the air: rain or snow, a bank of fog, lightning, the sun's flares, and its sound.
#pragma once

#include "engine/render/Sky.h"
#include "engine/sound/AudioSource.h"
#include "records/rules/Weathers.h"

namespace game {

/// On a fog volume: gives it a material of its own, and lets that thicken from nothing.
class Fog final : public Component {
public:
    explicit Fog(float fadeSeconds) : fadeSeconds(fadeSeconds) {}

    /// Gives FogMat to every renderer below.
    void SetMat() const;

    Handle<Material> FogMat;

private:
    void Created() override;
    void Frame() override;

    Color full;
    float fadeSeconds;
    double madeAt = Time::Now();
};

class WeatherEffects final : public Component {
public:
    explicit WeatherEffects(Sky& sky) : sky(sky) {}

    /// In place of what there was.
    void Build(WeatherCondition weather, float fogSeconds);
    void Clear();
    /// Under a roof nothing falls or blows, and nothing is heard.
    void Shelter(bool value);
    void HearFromCab(bool inside);
    /// Once a frame, when the camera has moved. The fog lies at the truck's height, if there is one.
    void Follow(const Object* truck);

    /// None if nothing is built.
    WeatherCondition Shown() const { return shown; }
    bool IsRaining() const { return WeatherRules[shown].lies == OnRoad::Water; }
    bool IsSheltered() const { return sheltered; }

    int rndSnowy = 0;  // unless 0, Snowy brings neither flakes nor fog

private:
    void PlaySound();
    void MoveStorm(const Object& eye, float ground) const;

    Ref<Sky> sky;
    WeatherCondition shown = WeatherCondition::None;
    Ref<Object> currentWeatherParticle, currentFog, storm, sunnyLensFlares, sunnyLensFlaresInside;
    Ref<AudioSource> sound;
    float currentFogDistance = 0;  // metres before the camera
    bool sheltered = false, heardFromCab = false;
};

}  // namespace game
