#include "game/world/weather/Spray.h"

#include "content/sky/Weathers.h"
#include "engine/assets/Template.h"
#include "engine/physics/Body.h"
#include "records/rules/Weathers.h"

namespace game {

using namespace content::WeatherKey;

const Spray::Kind Spray::OfTruck{TruckRainSpray, TruckSnowSpray, {0, 0.68f, -0.7f}, 5};
const Spray::Kind Spray::OfTrailer{TrailerRainSpray, TrailerSnowSpray, {0, -0.4f, -7}, ToKmh(0.3f)};

void Spray::Created() {
    for (const auto& [thrown, key, spray] :
         {std::tuple(OnRoad::Water, kind.rain, &rainParticles), {OnRoad::Snow, kind.snow, &snowParticles}}) {
        *spray = InstantiateNow(key, {.parent = Owner()});
        (*spray)->SetLocalPosition(kind.place);
        (*spray)->SetActive(false);
        for (ParticleSystem* mist : (*spray)->GetAllInChildren<ParticleSystem>())
            mists.push_back({thrown, *mist, mist->rate});
    }
}

void Spray::FrameEnd() {
    constexpr float Afterwards = 2, FullFrom = 80, Dragged = 0.45f;  // seconds, km/h, of the speed
    if (!weather) return;
    const Body* body = Owner().Get<Body>();
    const Vec3 velocity = body ? body->Velocity() : Vec3(0);
    const float kmh = ToKmh(glm::length(velocity));
    if (kmh > kind.fromKmh) stopsAt = Time::Now() + Afterwards;
    const auto amountOf = [this](OnRoad thrown) { return weather->ShareOf(&WeatherRule::spray, thrown); };
    for (const auto& [thrown, particles, fullRate] : mists) {
        particles->rate = fullRate * Clamp01(kmh / FullFrom) * amountOf(thrown);
        particles->velocity = velocity * Dragged;
    }
    const bool sprays = Time::Now() < stopsAt && !weather->IsSheltered();
    rainParticles->SetActive(sprays && amountOf(OnRoad::Water) > 0);
    snowParticles->SetActive(sprays && amountOf(OnRoad::Snow) > 0);
}

}  // namespace game
