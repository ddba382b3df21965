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

/// Wherever the roads lead from there, on either side of the nearest.
Vec3 Elsewhere(Vec3 from, Random& dice) {
    constexpr float FarEnough = 600, AcrossTheRoad = 40;  // m
    constexpr int MostPoints = 100;
    const Lanes& lanes = Traffic::Instance->Roads();
    std::vector<std::pair<float, int>> starts;
    for (int point = 0; point < int(lanes.Points().size()); ++point)
        if (lanes.IsOpenRoad(point)) starts.emplace_back(glm::distance(lanes[point].position, from), point);
    std::ranges::sort(starts);
    std::erase_if(starts, [nearest = starts[0].first](auto& start) { return start.first > nearest + AcrossTheRoad; });

    int point = starts[size_t(dice.Range(0, int(starts.size())))].second;
    for (int count = 0; count < MostPoints && glm::distance(lanes[point].position, from) < FarEnough; ++count) {
        const std::vector<int>& followers = lanes[point].followers;
        if (followers.empty()) break;
        const int next = followers[size_t(dice.Range(0, int(followers.size())))];
        point = lanes.IsPrivate(next) ? followers.front() : next;
    }
    return lanes[point].position;
}

void AddTripInto(std::vector<Trip>& trips, Trip trip, Random& dice) {
    const std::vector<Leg> legs = Itinerary().LeadingTo(trip.goal, 250, 450);
    if (legs.empty()) return;
    const Leg& leg = legs[size_t(dice.Range(0, int(legs.size())))];
    const Vec2 way = leg.WayAt(0);
    trip.start = {leg.PointAt(0), LookRotation(Vec3(way.x, 0, way.y))};
    trips.push_back(std::move(trip));
}

/// A lane on each road that comes to a roundabout, or goes from there.
std::vector<int> ArmsOf(Vec3 middle, const Lanes& lanes, bool inwards) {
    constexpr float Nearest = 120, Furthest = 180, SameWay = 0.9f, SameArm = 0.8f;
    std::vector<int> arms;
    const auto wayTo = [&](int point) { return Normalise(middle - lanes[point].position); };
    for (int point = 0; point < int(lanes.Points().size()); ++point) {
        const float metres = glm::distance(middle, lanes[point].position);
        if (metres < Nearest || metres > Furthest || lanes.IsFastLane(point) || !lanes.IsOpenRoad(point)) continue;
        if (glm::dot(wayTo(point), lanes.Heading(point)) * (inwards ? 1.0f : -1.0f) < SameWay) continue;
        if (std::ranges::none_of(arms, [&](int arm) { return glm::dot(wayTo(arm), wayTo(point)) > SameArm; }))
            arms.push_back(point);
    }
    return arms;
}

void AddTripsThrough(std::vector<Trip>& trips, Vec3 middle, const Lanes& lanes, Random& dice) {
    constexpr float OtherArm = 60, Past = 30;  // m
    const std::vector<int> exits = ArmsOf(middle, lanes, false);
    for (const int arm : ArmsOf(middle, lanes, true)) {
        const Vec3 start = lanes[arm].position;
        const size_t first = size_t(dice.Range(0, int(exits.size())));
        for (size_t turn = 0; turn < exits.size(); ++turn) {
            const Vec3 goal = lanes[exits[(first + turn) % exits.size()]].position;
            if (glm::distance(start, goal) < OtherArm) continue;
            trips.push_back({"through-roundabout",
                             Concat(int(start.x), ",", int(start.z)),
                             {start, LookRotation(lanes.Heading(arm))},
                             goal,
                             Past});
            break;
        }
    }
}

void AddRoundabouts(std::vector<Trip>& trips, const Lanes& lanes, Random& dice) {
    std::set<int> seen;
    for (int point = 0; point < int(lanes.Points().size()); ++point) {
        if (!lanes.IsRoundabout(point) || seen.contains(point)) continue;
        for (int next = point; seen.insert(next).second;) next = lanes[next].followers.front();
        AddTripsThrough(trips, lanes.RoundaboutOf(point).middle, lanes, dice);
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
    AddRoundabouts(trips, Traffic::Instance->Roads(), dice);
    return trips;
}

}  // namespace stories
