#include "stories/driving/Bots.h"

#include "game/online/AIManager.h"
#include "game/online/bots/AIController.h"
#include "game/vehicle/trailer/TrailerTruck.h"
#include "game/world/traffic/PlayerOnRoad.h"

namespace stories {

using namespace game;

Bots::Bots() {
    if (!AIManager::Instance) return;
    const auto add = [this](const Object& vehicle) {
        if (vehicle.IsActiveInHierarchy()) parts.push_back({FootprintOf(vehicle), vehicle.Get<Body>()->Velocity()});
    };
    for (const auto& truck : AIManager::Instance->truckAIPoolList) add(truck->aiController->Owner());
    for (const auto& trailer : AIManager::Instance->trailerAIPoolList) add(trailer->trailerTruck->Owner());
}

float Bots::KmhBehind(std::span<const Vec3> line) const {
    constexpr float HalfWidth = 1.9f, Gap = 25;  // m: from there a rig can still pull out
    constexpr float Braking = 1.1f;              // m/s²
    float kmh = Endless;
    if (parts.empty()) return kmh;
    const std::vector<Step> way = StepsAlong(line);
    for (const Part& part : parts) {
        const auto touch = std::ranges::find_if(
            way, [&](const Step& step) { return part.body.DistanceTo(step.position) < HalfWidth; });
        if (touch == way.end()) continue;
        const Vec3 ahead = Normalise(touch->position - way.front().position);
        const float speed = std::max(glm::dot(part.velocity, ahead), 0.0f), room = touch->along - Gap;
        kmh = std::min(kmh, ToKmh(room > 0 ? std::sqrt(speed * speed + 2 * Braking * room) : 0.7f * speed));
    }
    return kmh;
}

bool Bots::IsToBePassed(const Leg& leg, float along, float rigLength, bool isPassing) const {
    constexpr float Sight = 70, Straight = 180, Clear = 8, HalfLane = 2;  // m
    constexpr float Crawling = 7, Bend = 0.5f;                            // m/s, radians
    const auto isInTheWay = [&](const Part& part) {
        const Vec2 off = Flat(part.body.middle - leg.PointAt(along));
        const float at = glm::dot(off, leg.WayAt(along));
        const Vec2 aside = Flat(part.body.middle - leg.PointAt(along + at));
        return std::abs(glm::dot(aside, RightOf(HeadingOf(leg.WayAt(along + at))))) < HalfLane && at < Sight &&
               at > (isPassing ? -rigLength - part.body.halfLength - Clear : 0) &&
               glm::length(part.velocity) < Crawling;
    };
    if (std::ranges::none_of(parts, isInTheWay)) return false;
    if (isPassing) return true;
    for (float ahead = 0; ahead < Straight; ahead += Straight / 9)
        if (std::abs(TurnBetween(HeadingOf(leg.WayAt(along)), HeadingOf(leg.WayAt(along + ahead)))) > Bend)
            return false;
    return along + Straight < leg.Length();
}

}  // namespace stories
