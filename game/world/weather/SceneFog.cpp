#include "game/world/weather/SceneFog.h"

#include "engine/assets/Assets.h"
#include "engine/render/Rendering.h"

namespace game {
namespace {

constexpr float TwilightDensity = 0.0002f, DayDensity = 0.0015f, NightDensity = 0.0025f;
constexpr Color dayColor{0.9f, 0.85f, 0.8f}, NightColor{0, 0, 0};
constexpr float DriftSeconds = 10;

bool IsDark(const Sky& sky) { return sky.IsNight() || sky.Hour() > 19; }

}  // namespace

void SceneFog::Switch(bool on) {
    Surroundings::Fog& fog = Service<Rendering>().surroundings.fog;
    fog.enabled = on;
    if (on) fog.density = DayDensity;
}

float SceneFog::TargetDensity(const Sky& sky) {
    const float hour = sky.Hour();
    if ((hour > 5.2f && hour < 8) || (hour > 17.5f && hour < 19)) return TwilightDensity;
    return IsDark(sky) ? NightDensity : DayDensity;
}

void SceneFog::Created() {
    roadside = Service<Assets>().LoadNow<content::Roadside>(content::Roadside::key);
    for (const std::string& key : roadside->barrierMat) barrierMat.push_back(Service<Assets>().LoadNow<Material>(key));
}

void SceneFog::ShowBarriers(bool night) const {
    for (const Handle<Material>& material : barrierMat)
        material->SetShader(night ? "ENVRoadDecalTransparent" : "RoadCutOut");
}

void SceneFog::Frame() {
    const bool dark = IsDark(*sky);
    for (const Handle<Material>& material : barrierMat)
        material->SetColor(Property::EmissionColor,
                           dark ? roadside->barrierEmissionColor : roadside->barrierNoEmissionColor);
    Surroundings::Fog& fog = Service<Rendering>().surroundings.fog;
    const float share = Time::Delta() / DriftSeconds;
    fog.color = Lerp(fog.color, dark ? NightColor : dayColor, share);
    fog.density = Lerp(fog.density, TargetDensity(*sky), share);
}

}  // namespace game
