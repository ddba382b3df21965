#include "game/world/traffic/PlayerOnRoad.h"

#include "content/tables/TrafficLights.h"
#include "engine/physics/Body.h"
#include "game/spawn/SpawnManager.h"
#include "game/vehicle/driver/CharacterPrefab.h"
#include "game/vehicle/lights/LightsController.h"
#include "game/vehicle/physics/MTC_CarControllerV3.h"
#include "game/world/EnvironmentManagerGame.h"

namespace game {
namespace {

constexpr Bounds Person{Vec3(-0.6f), Vec3(0.6f)};

Footprint FootprintOf(const Object& object, const Bounds& box) {
    return {object.PointToWorld(box.Centre() * Vec3(1, 0, 1)), object.Forward(), box.Size().x / 2, box.Size().z / 2};
}

}  // namespace

Bounds BoxOf(const Object& object) {
    Bounds all;
    object.ForEachInChildren<BoxCollider>([&](const BoxCollider& box) {
        if (box.isTrigger) return;
        const Vec3 middle = box.Owner().PositionWithin(object) + box.center;
        all.Add(Bounds{middle - box.size / 2.0f, middle + box.size / 2.0f});
    });
    return all.IsEmpty() ? Person : all;
}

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
}

// Cars wait for it like for each other, but not for ever, and each time that it lets them wait in vain it asks later.
void PlayerOnRoad::AskForGap(const Lanes& lanes, const Lookout& lookout, float seconds) {
    constexpr float Patience = 8, Lasts = 15, Pause = 10;  // seconds
    RoadUser& user = truck.user;
    const double now = Time::Now();
    if (now > asksUntil) {
        user.request = {};
        user.waitedFor = 0;
    }
    stoodFor = truck.object && !walker.object && user.Speed() < 0.5f ? stoodFor + seconds : 0;
    const bool isPatient = stoodFor > Patience;
    user.isQueuing = !walker.object && (!isPatient || IsInQueue(lookout));
    trailer.user.isQueuing = user.isQueuing && IsCoupled();
    if (stoodFor == 0 || (now < mayAskFrom && (!isPatient || asksAll))) return;

    std::vector<Vec3> line = isPatient ? WaysOut(lanes, lookout) : std::vector<Vec3>();
    asksAll = !line.empty();
    if (line.empty() && now >= mayAskFrom) line = IndicatedLane(lanes);
    if (line.empty()) {
        mayAskFrom = std::max(mayAskFrom, now + 1);
        asksAll = isPatient;
        return;
    }
    gap = StepsAlong(line);
    user.request = gap;
    user.waitedFor = stoodFor;
    asksUntil = now + Lasts;
    mayAskFrom = asksUntil + std::max(Pause, stoodFor / 2);
}

/// From behind the rig's tail to its front bumper.
std::vector<Vec3> PlayerOnRoad::LaneBeside(float side) const {
    constexpr float Lane = 3.7f, Behind = 14;  // metres
    const Footprint &cab = truck.user.body, &load = trailer.user.body;
    const float tail = IsCoupled() ? glm::dot(cab.middle - load.middle, cab.ahead) + load.halfLength : cab.halfLength;
    const Vec3 beside = cab.middle + cab.Right() * (Lane * side);
    return {beside - cab.ahead * (tail + Behind), beside + cab.ahead * cab.halfLength};
}

SignalLightStatus PlayerOnRoad::Indicated() const {
    const auto* lights = truck.object->GetInChildren<LightsController>();
    return lights ? lights->tempSignalStatus : SignalLightStatus::off;
}

std::vector<Vec3> PlayerOnRoad::IndicatedLane(const Lanes& lanes) const {
    const SignalLightStatus signal = Indicated();
    if (signal == SignalLightStatus::left && OncomingLanes(lanes).empty()) return LaneBeside(-1);
    return signal == SignalLightStatus::right ? LaneBeside(1) : std::vector<Vec3>();
}

// Of each as much as a rig needs to get across. Nothing if another lane of its own direction lies beside it.
std::vector<Vec3> PlayerOnRoad::OncomingLanes(const Lanes& lanes) const {
    constexpr float Width = 12, Turn = 22;  // metres
    const Footprint& cab = truck.user.body;
    const Vec3 corner = cab.middle + cab.ahead * cab.halfLength - cab.Right() * cab.halfWidth;
    std::vector<Vec3> line;
    for (const auto& [place, heading, point] : lanes.CrossedBetween(corner, corner - cab.Right() * Width)) {
        if (glm::dot(heading, cab.ahead) > 0) break;
        line.insert(line.end(), {place, place - heading * Turn, place});
    }
    return line;
}

// Whoever has stopped his engine stays. Whoever indicates may be turning into a gate, which no lane leads through.
std::vector<Vec3> PlayerOnRoad::WaysOut(const Lanes& lanes, const Lookout& lookout) const {
    const auto* engine = truck.object->Get<MTC_CarControllerV3>();
    if ((engine && !engine->engineRunning) || IsInQueue(lookout)) return {};
    std::vector<Vec3> line = WaysThroughJunction(lanes);
    if (line.empty()) line = WaysOntoRoad(lanes);
    return line.empty() && Indicated() == SignalLightStatus::left ? OncomingLanes(lanes) : line;
}

// Nobody knows where the player wants to go. So it is every way through the junction, there and back, and the lanes on
// both sides of the rig, which cuts the corner. Nothing if no junction is there.
std::vector<Vec3> PlayerOnRoad::WaysThroughJunction(const Lanes& lanes) const {
    constexpr float Mouth = 25, Reach = 45, OffLane = 5;  // metres
    const Footprint& cab = truck.user.body;
    const Vec3 nose = cab.middle + cab.ahead * cab.halfLength;
    const int last = lanes.Behind(nose, cab.ahead);
    if (last == Lanes::None || std::abs(glm::dot(lanes[last].position - nose, cab.Right())) > OffLane) return {};

    std::vector<Vec3> line = LaneBeside(-1);
    bool hasJunction = false;
    const std::function<void(int, Vec3, float)> explore = [&](int point, Vec3 here, float metres) {
        for (const int next : lanes[point].followers) {
            const Vec3 there = lanes[next].position;
            const float further = metres + glm::distance(here, there);
            line.push_back(there);
            hasJunction |= further < Mouth && (lanes.IsTurn(next) || lanes.IsRoundabout(next));
            if (further < Reach) explore(next, there, further);
            line.push_back(here);
        }
    };
    explore(last, nose, 0);
    const std::vector<Vec3> other = LaneBeside(1);
    line.insert(line.end(), other.rbegin(), other.rend());
    return hasJunction ? line : std::vector<Vec3>();
}

// Out of a yard, whose gate no lane leads through. It is the road's width before the truck or round its nose, and of
// each lane as much as a rig swings out.
std::vector<Vec3> PlayerOnRoad::WaysOntoRoad(const Lanes& lanes) const {
    constexpr float Gate = 10, Width = 12, Swing = 14, Along = 0.97f;  // metres, metres, metres, a cosine
    const Footprint& cab = truck.user.body;
    const Vec3 nose = cab.middle + cab.ahead * cab.halfLength;
    std::vector<Lanes::Crossing> road =
        lanes.CrossedBetween(cab.middle - cab.ahead * cab.halfLength, nose + cab.ahead * (Gate + Width));
    if (road.empty() || glm::dot(road[0].place - nose, cab.ahead) > Gate ||
        std::abs(glm::dot(road[0].heading, cab.ahead)) > Along)
        return {};
    const Lanes::Crossing first = road[0];
    std::vector<Vec3> line{nose};
    for (const auto& [place, heading, point] : road) {
        // Beyond a highway's median nobody is in the way.
        const bool isBeyond = lanes.Twin(point) != Lanes::None && glm::dot(heading, first.heading) < 0;
        if (isBeyond || glm::distance(place, first.place) > Width) continue;
        line.insert(line.end(), {place, place - heading * Swing, place});
    }
    return line;
}

// At a light, or behind somebody.
bool PlayerOnRoad::IsInQueue(const Lookout& lookout) const {
    constexpr float Gap = 6, BeforeLine = 10;  // metres
    const Footprint& cab = truck.user.body;
    const Vec3 nose = cab.middle + cab.ahead * cab.halfLength;
    const auto ahead = [&](float metres) { return StepsAlong(std::array{nose, nose + cab.ahead * metres}); };
    const auto leader = lookout.BodyOn(ahead(Gap), 0, truck.user);
    return lookout.LightOn(ahead(BeforeLine + content::TrafficLights::LineToTrigger), 0, 0, 1) ||
           (leader && glm::dot(leader->user->body.ahead, cab.ahead) > 0.7f);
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

// Nobody knows where the player wants to go. The best guess is the bend that the truck is in, opening out. It is the
// way of its nose, also while it backs: that swings out.
void PlayerOnRoad::Foresee() {
    constexpr float Seconds = 6, BendLasts = 2, ShortestBend = 10, Slowest = 0.5f;  // seconds, seconds, metres, m/s
    RoadUser& user = truck.user;
    truckWay.clear();
    trailerWay.clear();
    const float speed = glm::dot(user.velocity, user.body.ahead), pace = std::abs(speed);
    user.hasClaim = speed < -Slowest;
    if (pace > Slowest) {
        const float bend = Radians(truck.object->Get<Body>()->AngularVelocity().y) / pace;
        const float bendEnds = std::max(pace * BendLasts, ShortestBend), stride = std::copysign(Step::Longest, speed);
        Vec3 heading = user.body.ahead, middle = user.body.middle;
        for (float along = 0; along < pace * Seconds + ShortestBend; along += Step::Longest) {
            truckWay.push_back({middle + heading * user.body.halfLength, along});
            if (along < bendEnds)
                heading = glm::normalize(heading + Vec3(heading.z, 0, -heading.x) * (bend * Step::Longest));
            middle += heading * stride;
        }
        if (speed > 0 && IsCoupled()) ForeseeTrailer(bend, bendEnds);
    }
    user.intent = truckWay;
    trailer.user.intent = trailerWay;
    trailer.user.hasClaim = !trailerWay.empty();
}

// A trailer cuts the corner: nobody may draw up there. `bend` is one by the radius, above 0 to the right.
void PlayerOnRoad::ForeseeTrailer(float bend, float bendEnds) {
    constexpr float WidestTurn = 60, Inside = 1;                // metres
    constexpr float PinBehindFront = 1, AxlesBehindMiddle = 3;  // metres
    if (std::abs(bend) < 1 / WidestTurn) return;
    const Footprint &cab = truck.user.body, &load = trailer.user.body;
    const Vec3 pin = load.middle + load.ahead * (load.halfLength - PinBehindFront);
    const float pinBehindNose = glm::dot(cab.middle - pin, cab.ahead) + cab.halfLength;
    Vec3 axles = load.middle - load.ahead * AxlesBehindMiddle;
    const float length = glm::distance(pin, axles);
    for (size_t i = 0; i + 1 < truckWay.size() && truckWay[i].along < bendEnds + length; ++i) {
        const Step& nose = truckWay[i];
        const Vec3 heading = Normalise(truckWay[i + 1].position - nose.position);
        const Vec3 hitch = nose.position - heading * pinBehindNose, ahead = Normalise(hitch - axles);
        axles = hitch - ahead * length;
        trailerWay.push_back({axles + Vec3(ahead.z, 0, -ahead.x) * std::copysign(Inside, bend), nose.along});
    }
}

bool PlayerOnRoad::IsCoupled() const {
    constexpr float LongestRig = 20;  // metres
    return trailer.object && glm::distance(truck.user.body.middle, trailer.user.body.middle) < LongestRig;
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
