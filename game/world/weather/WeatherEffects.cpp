#include "game/world/weather/WeatherEffects.h"

#include "content/sky/Weathers.h"
#include "content/tables/Layers.h"
#include "engine/assets/Template.h"
#include "engine/render/Camera.h"
#include "game/cameras/VantCameraType.h"

namespace game {

using enum WeatherCondition;

void Fog::Created() {
    Renderer& volume = *Owner().Get<Renderer>();
    full = volume.OwnMaterial().GetColor(Property::Color);
    FogMat = volume.materials.front();
    SetMat();
    Frame();
}

void Fog::SetMat() const {
    Owner().ForEachInChildren<Renderer>([&](Renderer& renderer) { renderer.materials = {FogMat}; });
}

// Only the hue is the material's: the sky lights the volume.
void Fog::Frame() {
    const float share = fadeSeconds > 0 ? Clamp01(float(Time::Now() - madeAt) / fadeSeconds) : 1;
    FogMat->SetColor(Property::Color, full.WithAlpha(full.a * share));
}

void WeatherEffects::Build(WeatherCondition weather, float fogSeconds) {
    Clear();
    const content::WeatherRow& row = content::WeatherRows[weather];
    shown = weather;
    currentFogDistance = row.fogDistance;
    if (weather != Snowy || rndSnowy == 0) {
        currentFog = InstantiateNow(row.fogVolume, {.parent = Owner()});
        if (currentFog) currentFog->Add<Fog>(fogSeconds);
        if (!row.precipitation.empty()) currentWeatherParticle = InstantiateNow(row.precipitation, {.parent = Owner()});
    }
    if (!row.sound.empty()) {
        sound = Owner().AddChild("Sound").Add<AudioSource>();
        sound->loop = sound->playOnStart = true;
        PlaySound();
    }
    if (weather == Rainy) storm = InstantiateNow(content::WeatherKey::Thunderstorm, {.parent = Owner()});
    Owner().SetLayerWithChildren(content::Layer::TransparentFX);  // by which cameras indoors leave it out
    if (weather == Sunny || weather == SunnyClear || weather == SunnyCloudy) {
        sunnyLensFlares = InstantiateNow(content::WeatherKey::SunFlare, {.parent = sky->SunLight().Owner()});
        sunnyLensFlaresInside =
            InstantiateNow(content::WeatherKey::SunFlareInside, {.parent = sky->SunLight().Owner()});
    }
    Shelter(sheltered);
}

void WeatherEffects::Clear() {
    shown = None;
    Owner().DestroyChildren();
    Destroy(sunnyLensFlares);
    Destroy(sunnyLensFlaresInside);
}

void WeatherEffects::Shelter(bool value) {
    sheltered = value;
    if (currentWeatherParticle) currentWeatherParticle->SetActive(!sheltered);
    if (currentFog)
        for (Object* blowing : currentFog->Children()) blowing->SetActive(!sheltered);
    if (sound) sound->Owner().SetActive(!sheltered);
    if (storm) storm->SetActive(!sheltered);
}

void WeatherEffects::HearFromCab(bool inside) {
    if (std::exchange(heardFromCab, inside) != inside && sound) PlaySound();
}

void WeatherEffects::PlaySound() {
    constexpr float InCab = 0.2f, Outside = 0.5f;
    const content::WeatherRow& row = content::WeatherRows[shown];
    sound->clip = Handle<AudioClip>(heardFromCab ? row.soundInCab : row.sound);
    sound->volume = heardFromCab ? InCab : Outside;
    sound->Play();
}

void WeatherEffects::Follow(const Object* truck) {
    const VantCameraType view = ActiveCameraType();
    const bool throughGlass = shown == Sunny && view == VantCameraType::Inside;
    if (sunnyLensFlares) sunnyLensFlares->SetActive(sky->IsDay() && !throughGlass);
    if (sunnyLensFlaresInside) sunnyLensFlaresInside->SetActive(sky->IsDay() && throughGlass);

    const Camera* camera = Camera::Main();
    if (!currentFog || !camera) return;
    const Object& eye = camera->Owner();
    const float ground = (truck ? *truck : eye).Position().y;
    Vec3 place = eye.Position() + eye.Forward() * currentFogDistance;
    place.y = ground + 0.5f;
    currentFog->SetPosition(place);
    currentFog->SetActive(view != VantCameraType::Top);
    if (storm) MoveStorm(eye, ground);
}

// It keeps to where the camera looks, and comes and goes.
void WeatherEffects::MoveStorm(const Object& eye, float ground) const {
    constexpr float Sway = 30, Nearest = 300, Furthest = 550;  // degrees, m
    const float time = float(Time::Now());
    const float bearing = eye.WorldEuler().y + Sway * std::sin(time / 5);
    const float distance = Lerp(Nearest, Furthest, 0.5f + 0.5f * std::sin(time / 40));
    const Vec3 place = eye.Position() + Euler(0, bearing, 0) * Axis::Forward * distance;
    storm->SetPosition({place.x, ground, place.z});
}

}  // namespace game
