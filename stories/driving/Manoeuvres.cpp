#include "stories/driving/Manoeuvres.h"

#include <queue>
#include <unordered_set>

#include "engine/physics/Physics.h"

namespace stories {
namespace {

constexpr float LeastRoom = 1.65f, EasyRoom = 2.4f;  // m from the middle line
constexpr float MostFold = Radians(64);
constexpr float FirstMetres = 6;  // in which a rig may still be as close to something as it stood

/// 0 where it is met.
float Misfit(const Stance& stance, const Manoeuvres::Goal& goal) {
    constexpr float Along = 1.1f;  // m: more than half a step of the search
    const Vec2 off = stance.hitch - goal.stance.hitch;
    const auto excess = [](float value, float allowed) { return std::max(std::abs(value) - allowed, 0.0f); };
    return excess(glm::dot(off, RightOf(goal.stance.truck)), goal.aside) +
           excess(glm::dot(off, Towards(goal.stance.truck)), std::max(Along, goal.aside)) +
           6 * excess(TurnBetween(stance.truck, goal.stance.truck), goal.truckAskew) +
           6 * excess(TurnBetween(stance.trailer, goal.stance.trailer), goal.trailerAskew);
}

uint64_t KeyOf(const Stance& stance) {
    uint64_t key = 0;
    for (const float part : {stance.hitch.x / 1.2f, stance.hitch.y / 1.2f, Repeat(Degrees(stance.truck), 360) / 7,
                             Degrees(stance.Fold()) / 12})
        key = key << 16 | uint16_t(int(std::floor(part)));
    return key;
}

}  // namespace

Manoeuvres::Manoeuvres(const Rig& rig, float care)
    : start(rig.Now()),
      measures(rig.measures),
      care(care),
      ground(rig.Front(), rig.trailer ? Ground::For::Rig : Ground::For::Truck) {}

Stance Manoeuvres::Roll(const Stance& from, float bend, float metres) const {
    const float turn = bend * metres;
    Stance next{from.hitch + Towards(from.truck + turn / 2) * metres, from.truck + turn, from.truck + turn, bend};
    if (measures.HasTrailer())
        next.trailer = from.trailer + std::sin(from.Fold() + turn / 2) * metres / measures.trailerAxles;
    return next;
}

float Manoeuvres::RoomFor(const Stance& stance) {
    constexpr float Corner = 0.8f, Apart = 1.2f;  // m
    const Vec2 truck = Towards(stance.truck), trailer = Towards(stance.trailer);
    float room = EasyRoom;
    for (float ahead = measures.nose - Corner; ahead > -Apart; ahead -= Apart)
        room = std::min(room, ground.RoomAt(stance.hitch + truck * ahead));
    for (float behind = measures.tail - Corner; behind > 0 && room > 0; behind -= Apart)
        room = std::min(room, ground.RoomAt(stance.hitch - trailer * behind));
    return room;
}

Way Manoeuvres::To(std::span<const Goal> goals) {
    constexpr float Step = 2, Greed = 1.6f, NearGoal = 20, SwingOut = 45;
    constexpr size_t MostNodes = 1'500'000;
    const float sharpest = 1 / std::max(8.5f, measures.frontAxle * 1.75f);

    std::vector<Vec2> ends;
    for (const Goal& goal : goals) ends.push_back(goal.stance.hitch);
    const auto isStart = [&](Vec2 point) { return glm::distance(point, measures.FrontOf(start)) < 3; };
    const Ground::Distances distances = ground.Spread(ends, 1, isStart, SwingOut);
    const auto left = [&](const Stance& stance) {
        const float metres =
            std::min(distances.At(stance.hitch), distances.At(measures.FrontOf(stance)) + measures.frontAxle);
        if (metres > NearGoal) return metres;
        float least = Endless;
        for (const Goal& goal : goals) least = std::min(least, Misfit(stance, goal));
        return least == 0 ? 0 : std::max(metres, std::min(least, NearGoal));
    };

    struct Node {
        Stance stance;
        int before;
        float cost, left;
    };
    std::vector<Node> nodes{{start, -1, 0, Endless}};
    std::priority_queue<std::pair<float, int>> open;
    std::unordered_set<uint64_t> seen;
    const float roomAtStart = std::min(LeastRoom, RoomFor(start) - (RoomFor(start) < 1 ? 1 : 0.2f));
    for (open.push({0, 0}); !open.empty() && nodes.size() < MostNodes;) {
        const int index = open.top().second;
        const Node node = nodes[index];
        open.pop();
        if (node.left == 0) {
            Way way;
            for (int at = index; at > 0; at = nodes[at].before)
                way.insert(way.begin(),
                           {Roll(nodes[nodes[at].before].stance, nodes[at].stance.bend, Step / 2), nodes[at].stance});
            way.insert(way.begin(), start);
            return way;
        }
        for (const float lock : {0.0f, -0.4f, 0.4f, -1.0f, 1.0f}) {
            const Stance next = Roll(node.stance, lock * sharpest, Step);
            const float swerve = std::abs(next.bend - node.stance.bend) / sharpest;
            if (swerve > 1.01f || std::abs(next.Fold()) > std::max(MostFold, std::abs(node.stance.Fold()))) continue;
            const float room = RoomFor(next);
            const bool isSettingOff =
                glm::distance(next.hitch, start.hitch) < FirstMetres && node.cost < 4 * FirstMetres;
            if (room < (isSettingOff ? roomAtStart : LeastRoom)) continue;
            const float remaining = left(next);
            if (remaining == Endless || (!seen.insert(KeyOf(next)).second && remaining > 0)) continue;
            const float cost =
                node.cost + Step + care * std::abs(lock) / 2 + care * swerve + 2 * care * (EasyRoom - room);
            nodes.push_back({next, index, cost, remaining});
            open.push({remaining == 0 ? 0 : -cost - Greed * remaining, int(nodes.size()) - 1});
        }
    }
    return {};
}

Way Manoeuvres::Straight(const Stance& from, float metres) {
    constexpr float Closer = 0.2f;  // m than it stood, since a folded rig straightens
    const float least = std::min(LeastRoom, RoomFor(from) - Closer);
    Way way{from};
    while (float(way.size()) <= std::abs(metres)) {
        Stance next = way.back();
        next.hitch += Towards(from.trailer) * glm::sign(metres);
        next.truck = next.trailer;
        if (RoomFor(next) < least) break;
        way.push_back(next);
    }
    return way;
}

// A straight stretch in which the last errors die away, then a bend that can still be corrected either way.
std::vector<Way> Manoeuvres::WaysOutOf(const Stance& bay) {
    constexpr size_t Longest = 44;
    const auto straights = measures.HasTrailer() ? std::vector<size_t>{16, 11, 7} : std::vector<size_t>{7};
    std::vector<Way> ways;
    for (const size_t straight : straights) {
        for (const float bend : {0.0f, 1 / 24.0f, -1 / 24.0f, 1 / 14.0f, -1 / 14.0f}) {
            if (bend == 0 && !ways.empty()) continue;
            Way& way = ways.emplace_back(1, bay);
            while (way.size() < Longest && std::abs(way.back().truck - bay.truck) < Pi / 2) {
                const Stance next = Roll(way.back(), way.size() > straight ? bend : 0, 1);
                if (float(way.size()) > FirstMetres && RoomFor(next) < LeastRoom + (next.bend == 0 ? 0 : 0.3f)) break;
                way.push_back(next);
            }
        }
    }
    return ways;
}

Manoeuvres::Backing Manoeuvres::Into(const Stance& bay) {
    const size_t shortest = measures.HasTrailer() ? 22 : 11;
    const size_t toLineUp =
        measures.HasTrailer() ? 10 : 5;  // m along the way out, in which the trailer falls in behind
    const std::vector<Way> ways = WaysOutOf(bay);

    const Vec2 off = measures.RearOf(start) - measures.RearOf(bay);
    const float ahead = glm::dot(off, Towards(bay.truck));
    const bool isInLine = std::abs(glm::dot(off, RightOf(bay.truck))) < 0.25f + ahead / 25 &&
                          std::abs(TurnBetween(start.trailer, bay.trailer)) < 0.04f + ahead / 200;
    if (isInLine && ahead > 0 && ahead < float(ways[0].size())) return {{start}, ways[0]};

    std::vector<Goal> goals;
    std::vector<std::pair<const Way*, size_t>> places;
    for (const Way& way : ways) {
        for (size_t at = size_t(FirstMetres); at + toLineUp < way.size() && way.size() >= shortest; at += 2) {
            goals.push_back({way[at], 1, 0.2f, 0.25f});
            places.emplace_back(&way, at);
        }
    }
    Way approach = goals.empty() ? Way() : To(goals);
    if (approach.empty()) return {};
    const auto met =
        std::ranges::min_element(goals, {}, [&](const Goal& goal) { return Misfit(approach.back(), goal); });
    const auto [out, at] = places[met - goals.begin()];
    approach.insert(approach.end(), out->begin() + at + 3,
                    out->begin() + std::min(out->size(), std::max(shortest, at + 2 * toLineUp)));
    return {approach, *out};
}

std::vector<float> Manoeuvres::DistancesTo(std::span<const Vec2> points, float beyond) {
    const Vec2 front[] = {measures.FrontOf(start)};
    const auto isOne = [&](Vec2 at) {
        return std::ranges::any_of(points, [&](Vec2 point) { return glm::distance(point, at) < 1; });
    };
    const Ground::Distances distances = ground.Spread(front, LeastRoom, isOne, beyond);
    std::vector<float> metres;
    for (const Vec2& point : points) metres.push_back(distances.At(point));
    return metres;
}

}  // namespace stories
