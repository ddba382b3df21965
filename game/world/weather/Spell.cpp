#include "game/world/weather/Spell.h"

#include "content/sky/Weathers.h"
#include "engine/assets/Template.h"
#include "engine/render/Camera.h"
#include "game/cameras/VantCameraType.h"
#include "game/world/weather/Lightning.h"

namespace game {

using enum WeatherCondition;

void Fog::Created() {
    Renderer& volume = *Owner().Get<Renderer>();
    full = volume.OwnMaterial().GetColor(Property::Color);
    FogMat = volume.materials.front();
    SetMat();
    SetShare(0);
}

void Fog::SetMat() const {
    Owner().ForEachInChildren<Renderer>([&](Renderer& renderer) { renderer.materials = {FogMat}; });
}

// Only the hue is the material's: the sky lights the volume.
void Fog::SetShare(float share) const {
    const float thickened = fadeSeconds > 0 ? Clamp01(float(Time::Now() - madeAt) / fadeSeconds) : 1;
    FogMat->SetColor(Property::Color, full.WithAlpha(full.a * thickened * share));
}

void Spell::Created() {
    if (!content::WeatherRows[weather].sound.empty()) {
        sound = Owner().AddChild("Sound").Add<AudioSource>();
        sound->loop = sound->playOnStart = true;
    }
    if (weather == Rainy) storm = InstantiateNow(content::WeatherKey::Thunderstorm, {.parent = Owner()});
    if (weather == Sunny || weather == SunnyClear || weather == SunnyCloudy) {
        const auto flare = [&](std::string_view key) {
            return InstantiateNow(key, {.parent = sky->SunLight().Owner()})->Get<LensFlare>();
        };
        sunnyLensFlares = flare(content::WeatherKey::SunFlare);
        sunnyLensFlaresInside = flare(content::WeatherKey::SunFlareInside);
    }
}

void Spell::Destroyed() {
    for (const Ref<LensFlare>& flare : {sunnyLensFlares, sunnyLensFlaresInside})
        if (flare) Destroy(flare->Owner());
}

void Spell::BringFog(float fadeSeconds) {
    Object* volume = InstantiateNow(content::WeatherRows[weather].fogVolume, {.parent = Owner()});
    if (volume) currentFog = volume->Add<Fog>(fadeSeconds);
}

void Spell::LetFall() {
    const std::string_view key = content::WeatherRows[weather].precipitation;
    Object* precipitation = key.empty() ? nullptr : InstantiateNow(key, {.parent = Owner()});
    if (!precipitation) return;
    currentWeatherParticle = precipitation->GetInChildren<ParticleSystem>();
    mostParticles = currentWeatherParticle->maxParticles;
}

void Spell::SetShare(float value) {
    share = value;
    if (currentWeatherParticle) currentWeatherParticle->maxParticles = RoundHalfAway(float(mostParticles) * share);
    if (currentFog) currentFog->SetShare(share);
    if (sound) sound->volume = fullVolume * share;
    if (storm) storm->Get<AddLightning>()->SetEnabled(share > 0.5f);  // none strikes out of a blue sky
    for (const Ref<LensFlare>& flare : {sunnyLensFlares, sunnyLensFlaresInside})
        if (flare) flare->color.a = share;
}

void Spell::Shelter(bool sheltered) const {
    if (currentWeatherParticle) currentWeatherParticle->Owner().SetActive(!sheltered);
    if (currentFog)
        for (Object* blowing : currentFog->Owner().Children()) blowing->SetActive(!sheltered);
    if (sound) sound->Owner().SetActive(!sheltered);
    if (storm) storm->SetActive(!sheltered);
}

void Spell::PlaySound(bool inCab) {
    constexpr float InCab = 0.2f, Outside = 0.5f;
    if (!sound) return;
    const content::WeatherRow& row = content::WeatherRows[weather];
    fullVolume = inCab ? InCab : Outside;
    sound->clip = Handle<AudioClip>(inCab ? row.soundInCab : row.sound);
    sound->volume = fullVolume * share;
    sound->Play();
}

void Spell::Follow(const Object* truck) const {
    const VantCameraType view = ActiveCameraType();
    const bool throughGlass = weather == Sunny && view == VantCameraType::Inside;
    if (sunnyLensFlares) sunnyLensFlares->Owner().SetActive(sky->IsDay() && !throughGlass);
    if (sunnyLensFlaresInside) sunnyLensFlaresInside->Owner().SetActive(sky->IsDay() && throughGlass);

    const Camera* camera = Camera::Main();
    if (!currentFog || !camera) return;
    const Object& eye = camera->Owner();
    const float ground = (truck ? *truck : eye).Position().y;
    Vec3 place = eye.Position() + eye.Forward() * content::WeatherRows[weather].fogDistance;
    place.y = ground + 0.5f;
    currentFog->Owner().SetPosition(place);
    currentFog->Owner().SetActive(view != VantCameraType::Top);
    if (storm) MoveStorm(eye, ground);
}

// It keeps to where the camera looks, and comes and goes.
void Spell::MoveStorm(const Object& eye, float ground) const {
    constexpr float Sway = 30, Nearest = 300, Furthest = 550;  // degrees, m
    const float time = float(Time::Now());
    const float bearing = eye.WorldEuler().y + Sway * std::sin(time / 5);
    const float distance = Lerp(Nearest, Furthest, 0.5f + 0.5f * std::sin(time / 40));
    const Vec3 place = eye.Position() + Euler(0, bearing, 0) * Axis::Forward * distance;
    storm->SetPosition({place.x, ground, place.z});
}

}  // namespace game
