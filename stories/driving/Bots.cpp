#include "stories/driving/Bots.h"

#include "game/online/AIManager.h"
#include "game/online/bots/AIController.h"
#include "game/vehicle/trailer/TrailerTruck.h"
#include "game/world/traffic/Lookout.h"
#include "game/world/traffic/PlayerOnRoad.h"

namespace stories {

using namespace game;

Bots::Bots() {
    if (!AIManager::Instance) return;
    const auto add = [this](const Object& vehicle, game::Way way) {
        if (vehicle.IsActiveInHierarchy())
            parts.push_back({FootprintOf(vehicle), vehicle.Get<Body>()->Velocity(), way});
    };
    for (const auto& truck : AIManager::Instance->truckAIPoolList) {
        const AIController& bot = *truck->aiController;
        const bool isOnItsWay = bot.CurrentState() > AIController::State::WaitingForTurn;
        add(bot.Owner(), ways.emplace_back(isOnItsWay ? StepsAlong(bot.WayAhead()) : std::vector<Step>()));
    }
    for (const auto& trailer : AIManager::Instance->trailerAIPoolList) add(trailer->trailerTruck->Owner(), {});
}

float Bots::SafeKmh(std::span<const Vec3> line) const {
    constexpr float HalfWidth = 1.9f, Gap = 25;  // m: from there a rig can still pull out
    constexpr float Braking = 1.1f;              // m/s²
    constexpr float Standing = 0.3f;             // m/s
    float kmh = Endless;
    const std::vector<Step> way = StepsAlong(line);
    if (parts.empty() || way.size() < 2) return kmh;
    Lookout beside;
    const Vec3 heading = Normalise(way[1].position - way[0].position);
    for (const RoadUser& part : parts) {
        // Who stands beside the rig waits for it to go on.
        if (part.Speed() < Standing && glm::dot(part.body.middle - way[0].position, heading) < 0) continue;
        const auto touch = std::ranges::find_if(
            way, [&](const Step& step) { return part.body.DistanceTo(step.position) < HalfWidth; });
        if (touch == way.end()) {
            beside.users.push_back(&part);
            continue;
        }
        const Vec3 ahead = Normalise(touch->position - way.front().position);
        const float speed = std::max(glm::dot(part.velocity, ahead), 0.0f), room = touch->along - Gap;
        kmh = std::min(kmh, ToKmh(room > 0 ? std::sqrt(speed * speed + 2 * Braking * room) : 0.7f * speed));
    }

    constexpr float HalfCab = 3, BeforeCrossing = 5;  // m
    const RoadUser cab{.body = {way[0].position - heading * HalfCab, heading, 1.3f, HalfCab}, .isCar = false};
    const auto crossing = beside.ClaimOn(way, 0, cab);
    if (!crossing) return kmh;
    const float speed = std::max(glm::dot(crossing->user->velocity, heading), 0.0f);
    return std::min(kmh, ToKmh(Hindrance{crossing->metres, speed}.SafeSpeed(BeforeCrossing, 0, Braking)));
}

bool Bots::IsToBePassed(const Leg& leg, float along, float rigLength, bool isPassing) const {
    constexpr float Sight = 70, Straight = 180, Clear = 8, HalfLane = 2;  // m
    constexpr float Crawling = 7, Bend = 0.5f;                            // m/s, radians
    const auto isInTheWay = [&](const RoadUser& part) {
        const Vec2 off = Flat(part.body.middle - leg.PointAt(along));
        const float at = glm::dot(off, leg.WayAt(along));
        const Vec2 aside = Flat(part.body.middle - leg.PointAt(along + at));
        const float clear = part.body.halfLength + Clear;
        if (std::abs(glm::dot(aside, RightOf(HeadingOf(leg.WayAt(along + at))))) > HalfLane) return false;
        if (isPassing && at > -rigLength - clear && at < clear) return true;  // however fast it has become
        return at > 0 && at < Sight && glm::length(part.velocity) < Crawling;
    };
    if (std::ranges::none_of(parts, isInTheWay)) return false;
    if (isPassing) return true;
    for (float ahead = 0; ahead < Straight; ahead += Straight / 9)
        if (std::abs(TurnBetween(HeadingOf(leg.WayAt(along)), HeadingOf(leg.WayAt(along + ahead)))) > Bend)
            return false;
    return along + Straight < leg.Length();
}

}  // namespace stories
