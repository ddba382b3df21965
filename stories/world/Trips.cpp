#include "stories/world/Trips.h"

#include "game/world/BakedPlaces.h"
#include "game/world/traffic/Traffic.h"

namespace stories {

using namespace game;
using content::world::PlacePoint;
using content::world::PlacePoints;

namespace {

struct Yard {
    std::string_view place, name;
    std::string_view start, goal;  // lists of points; where one has no goal, nobody needs to be led in
    float ahead = 0;               // m from the first to where a rig stands free
};
constexpr Yard Yards[] = {
    {"city", "garage", "garagePoint", "", 25},
    {"city", "depot", "truckSpawnPointList", "truckSpawnPointList"},
    {"city", "cargo-yard", "trailerDropPointList", "trailerTriggerDropPointList", 3.5f},
    {"city", "port", "RoroSpawnPoint", "trailerPortTriggerDropPointList"},
    {"city", "rest-area", "restAreaSpawnPointList", ""},
    {"city", "police", "policeDepartmentAreaList", ""},
    {"village", "village-yard", "truckSpawnPointList", "trailerTriggerDropPointList"},
    {"village", "village-rest-area", "restAreaSpawnPointList", ""},
    {"other", "service-area", "restAreaSpawnPointList", ""},
    {"special", "special-road", "truckSpawnPointList", ""},
};

const PlacePoint* FirstOf(const PlacePoints& place, std::string_view list) {
    const auto points = place.lists.find(std::string(list));
    return points == place.lists.end() || points->second.empty() ? nullptr : &points->second.front();
}

std::string NameOf(const PlacePoints& place, const PlacePoint& point) {
    return place.id.empty() ? Concat(int(point.position.x), ",", int(point.position.z)) : place.id;
}

/// Wherever the lanes lead from there.
Vec3 Elsewhere(Vec3 from, Random& dice) {
    constexpr float FarEnough = 600;  // m
    constexpr int MostPoints = 100;
    const Lanes& lanes = Traffic::Instance->Roads();
    const auto points = std::views::iota(0, int(lanes.Points().size()));
    const auto away = [&](int point) {
        return lanes.IsOpenRoad(point) ? glm::distance(lanes[point].position, from) : 1e9f;
    };
    int point = *std::ranges::min_element(points, {}, away);
    for (int count = 0; count < MostPoints && glm::distance(lanes[point].position, from) < FarEnough; ++count) {
        const std::vector<int>& followers = lanes[point].followers;
        if (followers.empty()) break;
        const int next = followers[size_t(dice.Range(0, int(followers.size())))];
        point = lanes.IsPrivate(next) ? followers.front() : next;
    }
    return lanes[point].position;
}

void AddTripInto(std::vector<Trip>& trips, Trip trip, Random& dice) {
    const std::vector<Leg> legs = Itinerary().LeadingTo(trip.goal, 350, 600);
    if (legs.empty()) return;
    const Leg& leg = legs[size_t(dice.Range(0, int(legs.size())))];
    const Vec2 way = leg.WayAt(0);
    trip.start = {leg.PointAt(0), LookRotation(Vec3(way.x, 0, way.y))};
    trips.push_back(std::move(trip));
}

void AddTripsThrough(std::vector<Trip>& trips, const std::string& name, Vec3 middle, const Lanes& lanes) {
    constexpr float Nearest = 120, Furthest = 180, SameArm = 0.8f;
    std::vector<GroundPose> arms;
    for (int point = 0; point < int(lanes.Points().size()); ++point) {
        const Vec3 off = middle - lanes[point].position;
        if (glm::length(off) < Nearest || glm::length(off) > Furthest || lanes.IsFastLane(point) ||
            !lanes.IsOpenRoad(point) || glm::dot(Normalise(off), lanes.Heading(point)) < 0.9f)
            continue;
        const auto isKnown = [&](const GroundPose& arm) {
            return glm::dot(Normalise(middle - arm.position), Normalise(off)) > SameArm;
        };
        if (std::ranges::none_of(arms, isKnown))
            arms.push_back({lanes[point].position, LookRotation(lanes.Heading(point))});
    }
    for (size_t arm = 0; arm < arms.size(); ++arm)
        trips.push_back(
            {"through-roundabout", Concat(name, "/", arm + 1), arms[arm], arms[(arm + 1) % arms.size()].position, 60});
}

void AddRoundabouts(std::vector<Trip>& trips, const Lanes& lanes) {
    std::set<int> seen;
    for (int point = 0; point < int(lanes.Points().size()); ++point) {
        if (!lanes.IsRoundabout(point) || seen.contains(point)) continue;
        Vec3 middle(0);
        const size_t before = seen.size();
        for (int next = point; seen.insert(next).second; next = lanes[next].followers.front())
            middle += lanes[next].position;
        middle /= float(seen.size() - before);
        AddTripsThrough(trips, Concat(int(middle.x), ",", int(middle.z)), middle, lanes);
    }
}

}  // namespace

std::vector<Trip> TripsHere(Random& dice) {
    constexpr float OnTheWay = 250;  // m by which a gate lies behind
    std::vector<Trip> trips;
    for (const PlacePoints& place : BakedPlaces()) {
        if (glm::ivec2(place.cellX, place.cellY) != PresentCell()) continue;
        for (const Yard& yard : Yards) {
            if (place.kind != yard.place) continue;
            if (const PlacePoint* point = FirstOf(place, yard.start)) {
                const GroundPose start = GroundPose{point->position, Euler(0, point->yaw, 0)}.Moved({0, 0, yard.ahead});
                trips.push_back({Concat("out-of-", yard.name), NameOf(place, *point), start,
                                 Elsewhere(start.position, dice), 0, OnTheWay});
            }
            if (const PlacePoint* point = FirstOf(place, yard.goal))
                AddTripInto(trips, {Concat("into-", yard.name), NameOf(place, *point), {}, point->position}, dice);
        }
    }
    AddRoundabouts(trips, Traffic::Instance->Roads());
    return trips;
}

}  // namespace stories
