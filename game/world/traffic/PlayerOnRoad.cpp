#include "game/world/traffic/PlayerOnRoad.h"

#include "engine/physics/Body.h"
#include "game/spawn/SpawnManager.h"
#include "game/vehicle/driver/CharacterPrefab.h"
#include "game/vehicle/lights/LightsController.h"
#include "game/world/EnvironmentManagerGame.h"

namespace game {
namespace {

constexpr Bounds Person{Vec3(-0.6f), Vec3(0.6f)};

/// Of its solid boxes, in the object.
Bounds BoxOf(const Object& object) {
    Bounds all;
    object.ForEachInChildren<BoxCollider>([&](const BoxCollider& box) {
        if (box.isTrigger) return;
        const Vec3 middle = box.Owner().PositionWithin(object) + box.center;
        all.Add(Bounds{middle - box.size / 2.0f, middle + box.size / 2.0f});
    });
    return all.IsEmpty() ? Person : all;
}

Footprint FootprintOf(const Object& object, const Bounds& box) {
    return {object.PointToWorld(box.Centre() * Vec3(1, 0, 1)), object.Forward(), box.Size().x / 2, box.Size().z / 2};
}

}  // namespace

Footprint FootprintOf(const Object& vehicle) { return FootprintOf(vehicle, BoxOf(vehicle)); }

void PlayerOnRoad::Look() {
    present.clear();
    const SpawnManager* spawned = SpawnManager::Instance.Get();
    if (!spawned) return;
    const Ref<CharacterPrefab>& driver = spawned->currentCharacterPool->CP;
    Follow(truck, spawned->currentTruckPool->Root());
    Follow(trailer, spawned->currentTrailerPool->Root());
    Follow(walker, driver && driver->character ? &driver->character->Owner() : nullptr);
    if (!truck.object) return;
    Foresee();
    AskForGap();
}

void PlayerOnRoad::AskForGap(std::span<const Vec3> line) {
    constexpr float Lasts = 12, Longest = 30;  // seconds, metres
    // Its indicator has asked for the lane beside it, which cars would never leave that stop before the line, too.
    if (Time::Now() < mayAskFrom) return;
    gap = StepsAlong(line);
    truck.user.request = Between(gap, 0, Longest);
    asksUntil = Time::Now() + Lasts;
}

// A truck that stands and indicates wants to pull out. Cars on the lane at that side stay behind it, but not for ever.
void PlayerOnRoad::AskForGap() {
    constexpr float Lane = 3.7f, From = 18, To = 14;  // metres beside and behind the cab's middle
    constexpr float Lasts = 15, Pause = 10;           // seconds
    if (Time::Now() > asksUntil) truck.user.request = {};
    if (truck.user.Speed() > 0.5f || Time::Now() < mayAskFrom) return;
    const auto* lights = truck.object->GetInChildren<LightsController>();
    const SignalLightStatus signal = lights ? lights->tempSignalStatus : SignalLightStatus::off;
    if (signal != SignalLightStatus::left && signal != SignalLightStatus::right) return;

    const Footprint& cab = truck.user.body;
    const Vec3 beside = cab.middle + cab.Right() * (signal == SignalLightStatus::right ? Lane : -Lane);
    const Vec3 line[] = {beside - cab.ahead * From, beside - cab.ahead * To};
    gap = StepsAlong(line);
    truck.user.request = gap;
    asksUntil = Time::Now() + Lasts;
    mayAskFrom = asksUntil + Pause;
}

void PlayerOnRoad::Follow(Part& part, Object* object) {
    if (object && !object->IsActiveInHierarchy()) object = nullptr;
    if (object && object != part.object.Get()) part.box = BoxOf(*object);
    part.object = object;
    if (!object) return;
    const Body* body = object->Get<Body>();
    part.user.body = FootprintOf(*object, part.box);
    part.user.velocity = body ? body->Velocity() : Vec3(0);
    present.push_back(&part.user);
}

// Nobody knows where the player wants to go. The best guess is the bend that the truck is in, opening out.
void PlayerOnRoad::Foresee() {
    constexpr float Seconds = 6, BendLasts = 2;
    RoadUser& user = truck.user;
    const float speed = glm::dot(user.velocity, user.body.ahead);
    truckWay.clear();
    trailer.user.hasClaim = false;
    trailer.user.intent = {};
    if (speed > 0.5f) {
        const float bend = Radians(truck.object->Get<Body>()->AngularVelocity().y) / speed * Step::Longest;
        ClaimInsideOfTurn(bend / Step::Longest);
        Vec3 heading = user.body.ahead, place = user.body.middle + heading * user.body.halfLength;
        for (float along = 0; along < speed * Seconds + Step::Longest; along += Step::Longest) {
            truckWay.push_back({place, along});
            if (along < speed * BendLasts) heading = glm::normalize(heading + Vec3(heading.z, 0, -heading.x) * bend);
            place += heading * Step::Longest;
        }
    }
    user.intent = truckWay;
}

// A trailer cuts the corner: nobody may draw up there. `bend` is one by the radius, above 0 to the right.
void PlayerOnRoad::ClaimInsideOfTurn(float bend) {
    constexpr float WidestTurn = 60, Inside = 2.5f, LongestRig = 20;  // metres
    const Footprint &cab = truck.user.body, &load = trailer.user.body;
    if (!trailer.object || std::abs(bend) < 1 / WidestTurn || glm::distance(cab.middle, load.middle) > LongestRig)
        return;
    const Vec3 inwards = load.Right() * std::copysign(Inside, bend);
    const Vec3 line[] = {load.middle - load.ahead * load.halfLength + inwards, cab.middle + inwards};
    insideOfTurn = StepsAlong(line);
    trailer.user.intent = insideOfTurn;
    trailer.user.hasClaim = true;
}

std::optional<Vec3> PlayerOnRoad::Place() const {
    const Part& part = walker.object ? walker : truck;
    return part.object ? std::optional(part.user.body.middle) : std::nullopt;
}

std::optional<Footprint> PlayerOnRoad::Flashed() {
    const auto& environment = EnvironmentManagerGame::Instance;
    if (!environment || !environment->onceBLink || !environment->truckTriggerTransform) return std::nullopt;
    const BoxCollider& volume = *environment->truckTriggerTransform->GetInChildren<BoxCollider>();
    return FootprintOf(volume.Owner(), {volume.center - volume.size / 2.0f, volume.center + volume.size / 2.0f});
}

}  // namespace game
