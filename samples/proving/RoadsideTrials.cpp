// A careless player on the roads of a real cell. The session's seed draws the places.
#include "content/tables/Layers.h"
#include "engine/physics/Physics.h"
#include "samples/cells/visit/CellVisit.h"
#include "samples/proving/Trials.h"

namespace game::trials {
namespace {

using samples::CellVisit;
using samples::LaneRoute;
using samples::RoadPose;

constexpr LayerMask Solid = content::MaskOf(content::Layer::Default, content::Layer::Way);
constexpr float Length = 200, Approach = 35;  // m of a lane that are needed, and of them before it happens
constexpr float Sight = 8;                    // m to each side
constexpr int OpenRoad = 60;                  // km/h
constexpr float NoiseWall = 3.2f;             // m

struct Lane {
    LaneRoute route;
    int slowest = 1000;  // km/h of its traffic
};

struct Attempt {
    RoadPose start;
    std::function<void(RigDriver&)> steer;
    float seconds = 6;
};

/// Where something can be tried, or nothing: most places of a cell don't have what it takes.
using Draw = std::optional<Attempt> (*)(const CellVisit&);

Lane AnyLane(const CellVisit& visit) {
    const auto& points = visit.Traffic();
    const auto* point = &points[Dice().Range(0, int(points.size()))];
    Lane lane;
    for (lane.route.Add(point->position); lane.route.Length() < Length && !point->followers.empty();
         lane.route.Add(point->position)) {
        lane.slowest = std::min(lane.slowest, point->kmh);
        point = &points[point->followers[0]];
    }
    return lane;
}

/// Metres to what runs along the lane there.
std::optional<float> WallBeside(const RoadPose& pose, float side, float height = 0.9f) {
    constexpr float Along = 0.95f;  // a cosine
    const Vec3 out = pose.rotation * Axis::Right * side;
    const auto hit = Raycast(pose.At({0, height, 0}), out, Sight, Solid);
    return hit && std::abs(glm::dot(hit->normal, out)) > Along ? std::optional(hit->distance) : std::nullopt;
}

/// Nothing stands higher than that in the way of a rig that drives straight on.
bool IsFree(const RoadPose& pose, float height, float ahead) {
    constexpr float Rig = 18, HalfWidth = 1.9f;  // m, with some room
    return SphereCastAll(pose.At({0, height + HalfWidth, -Rig}), HalfWidth, pose.rotation * Axis::Forward, Rig + ahead,
                         Solid)
        .empty();
}

/// Its leg stops whoever comes along beside the road, as it should.
bool HasGantry(const LaneRoute& lane, float side) {
    constexpr float Stride = 15, Aside = 3.5f;  // m
    for (float at = Stride; at < Length; at += Stride) {
        const RoadPose pose = lane.PoseAt(at);
        if (!IsFree({pose.At({side * Aside, 0, 0}), pose.rotation}, NoiseWall, 0)) return true;
    }
    return false;
}

/// Neither a house nor a parked car, nor the portal of a tunnel.
bool IsBarrier(const LaneRoute& lane, float from, float side) {
    constexpr float Shortest = 30, Offset = 0.5f, Highest = 3.5f;  // m
    if (WallBeside(lane.PoseAt(from + 1), side, Highest)) return false;
    auto before = WallBeside(lane.PoseAt(from), side);
    for (float on = 1; on < Shortest && before; ++on) {
        const auto here = WallBeside(lane.PoseAt(from + on), side);
        before = here && std::abs(*here - *before) < Offset ? here : std::nullopt;
    }
    return before && !HasGantry(lane, side);
}

/// Presses on whatever it touches there, and goes back to its lane where that ends.
std::function<void(RigDriver&)> LeanOn(const LaneRoute& lane, float side) {
    constexpr float Touching = 2, Pressure = 0.03f;  // m; a share of full lock
    return [=, along = 0.0f, hasTouched = false](RigDriver& rig) mutable {
        const RoadPose rigNow{rig.Front(), rig.truck->rigid->Rotation()};
        while (along < Length && glm::dot(rigNow.position - lane.PointAt(along), rigNow.rotation * Axis::Forward) > 0)
            ++along;
        const auto wall = WallBeside({rigNow.At({0, 0, 3}), rigNow.rotation}, side);
        hasTouched |= wall && *wall < Touching;
        if (hasTouched ? wall && *wall < Touching : wall || along < 2 * Approach)
            rig.truck->steerInput = Pressure * side;
        else
            rig.SteerTo(lane.PointAt(along + 25));
    };
}

RoadPose Drifting(RoadPose pose, float side) {
    return {pose.position, pose.rotation * Euler(0, Dice().Range(3.0f, 7.0f) * side, 0)};
}

std::optional<Attempt> OntoABarrier(const CellVisit& visit) {
    const auto [lane, kmh] = AnyLane(visit);
    const float side = Dice().Range(0, 2) ? 1 : -1;
    if (kmh < OpenRoad || lane.Length() < Length || !IsBarrier(lane, Approach, side)) return std::nullopt;
    return Attempt{Drifting(lane.PoseAt(15, 15), side), LeanOn(lane, side)};
}

/// Onto the very end of a rail, with most of the truck on the road's side.
std::optional<Attempt> OntoTheEndOfOne(const CellVisit& visit) {
    const auto [lane, kmh] = AnyLane(visit);
    const float side = Dice().Range(0, 2) ? 1 : -1;
    if (kmh < OpenRoad || lane.Length() < Length) return std::nullopt;
    for (float at = Approach + 15; at < Length / 2; at += 0.5f) {
        if (WallBeside(lane.PoseAt(at), side)) return std::nullopt;
        const auto away = WallBeside(lane.PoseAt(at + 0.5f), side);
        if (!away) continue;
        if (!IsBarrier(lane, at + 0.5f, side)) return std::nullopt;
        const RoadPose there = Drifting(lane.PoseAt(at), side);
        const Vec3 end = lane.PoseAt(at).At({side * (*away - Dice().Range(0.8f, 1.2f)), 0, 0});
        const Vec3 start = end - there.rotation * Axis::Forward * Approach;
        const auto ground = Raycast(start + Axis::Up * 2.0f, Axis::Down, 4, Solid);
        if (!ground) return std::nullopt;
        const RoadPose pose{ground->point, there.rotation};
        // It would stand on another rail, or a gantry or a lamp stands behind this one.
        if (!IsFree(pose, 0.3f, 0) || !IsFree(pose, NoiseWall, Approach + 15)) return std::nullopt;
        return Attempt{pose, LeanOn(lane, side)};
    }
    return std::nullopt;
}

/// Straight over a kerb, onto a median or a pavement, where nothing stands behind it.
std::optional<Attempt> OverAKerb(const CellVisit& visit) {
    constexpr float Free = 40, Lowest = 0.08f, Highest = 0.25f, Bank = 0.5f, Step = 0.2f;  // m
    const LaneRoute lane = AnyLane(visit).route;
    if (lane.Length() < Length) return std::nullopt;
    const float turn = Dice().Range(12.0f, 40.0f) * (Dice().Range(0, 2) ? 1.0f : -1.0f);
    RoadPose pose = lane.PoseAt(Approach);
    pose.rotation = pose.rotation * Euler(0, turn, 0);
    const auto groundAt = [&](float ahead) {
        const auto ground = Raycast(pose.At({0, 2, ahead}), Axis::Down, 4, Solid);
        return ground ? ground->point.y : -Endless;
    };
    float kerb = 0, bank = 0;
    for (float ahead = 5; ahead < Free; ahead += Step) {
        kerb = std::max(kerb, std::abs(groundAt(ahead + Step) - groundAt(ahead)));
        bank = std::max(bank, groundAt(ahead) - groundAt(ahead + 2));
    }
    if (kerb < Lowest || kerb > Highest || bank > Bank || !IsFree(pose, 0.3f, Free)) return std::nullopt;
    return Attempt{pose, [](RigDriver&) {}, 1.4f};
}

struct Harm {
    void Watch(const RigDriver& rig) {
        constexpr size_t Tenth = 5;  // frames
        const Vec3 place = rig.Front();
        speeds.push_back(ToKmh(glm::length(rig.truck->rigid->Velocity())));
        const float lost = speeds[speeds.size() - std::min(speeds.size(), Tenth + 1)] - speeds.back();
        if (lost > jolt) where = place;
        jolt = std::max(jolt, lost);
        const auto ground = Raycast(place + Axis::Up, Axis::Down, 20, Solid);
        if (ground) leap = std::max(leap, ground->distance - 1);
    }

    std::vector<float> speeds;
    float jolt = 0, leap = 0;  // km/h within a tenth of a second, m
    Vec3 where;
};

Routine TryAt(const CellVisit& visit, int places, const char* name, float kmh, Draw draw) {
    constexpr int MostDraws = 200'000;
    Harm worst;
    int tried = 0, caught = 0;
    for (int draws = 0; tried < places && draws < MostDraws; ++draws) {
        const std::optional<Attempt> attempt = draw(visit);
        if (!attempt) continue;
        ++tried;
        Track track;
        RigDriver rig =
            co_await track.AddRig({HeavyTruck, BoxTrailer, attempt->start.position, attempt->start.rotation});
        rig.StartAt(kmh);
        Harm harm;
        co_await rig.Go(attempt->seconds, [&, steer = attempt->steer]() mutable {
            rig.HoldSpeed(kmh);
            steer(rig);
            harm.Watch(rig);
        });
        caught += rig.Speed() < kmh / 4;
        if (harm.jolt > worst.jolt) std::tie(worst.jolt, worst.where) = std::tie(harm.jolt, harm.where);
        worst.leap = std::max(worst.leap, harm.leap);
    }
    Judge(Concat(name, ", hardest at ", int(worst.where.x), ", ", int(worst.where.z)),
          {AtLeast("places", float(tried), "", float(places)), AtMost("jolts by", worst.jolt, "km/h", 10),
           AtMost("leaps", worst.leap, "m", 1), AtMost("caught", float(caught), "times", 0)});
}

}  // namespace

Routine BesideTheRoad() {
    CellVisit visit;
    co_await visit.Open("2.4");
    co_await TryAt(visit, 20, "leaning on barriers", 80, OntoABarrier);
    co_await TryAt(visit, 15, "onto their ends", 80, OntoTheEndOfOne);
    co_await TryAt(visit, 15, "over kerbs", 70, OverAKerb);
}

}  // namespace game::trials
