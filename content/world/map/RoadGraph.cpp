#include "content/world/map/RoadGraph.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <map>
#include <queue>

#include <glm/geometric.hpp>

namespace content::world {
namespace {

constexpr float NoWay = std::numeric_limits<float>::infinity();

glm::vec2 InWorld(CellIndex cell, glm::vec3 point) {
    point += CellIndex{1, 1}.OffsetOf(cell);
    return {point.x, point.z};
}

int ShownKilometres(float metres) { return std::max(1, int(std::lround(metres / MetresPerShownKilometre))); }

}  // namespace

RoadGraph::RoadGraph(const WorldMap& worldMap) : map(worldMap) {
    std::map<std::pair<long, long>, int> known;
    const auto nodeAt = [&](glm::vec2 position) {
        const auto [entry, added] = known.try_emplace({std::lround(position.x), std::lround(position.y)}, nodes.size());
        if (added) nodes.push_back({position, {}});
        return entry->second;
    };
    for (const RoadRow& road : map.roads) {
        for (size_t i = 1; i < road.points.size() && road.kind != RoadClass::Ferry; i++) {
            const glm::vec2 from = InWorld(road.cell, road.points[i - 1]), to = InWorld(road.cell, road.points[i]);
            const int first = nodeAt(from);
            Connect(first, nodeAt(to), distance(from, to));
        }
    }
    for (const RoadRow& road : map.roads) {
        if (road.kind == RoadClass::Ferry && road.CountsAsRoad())
            Connect(NearestNode(InWorld(road.cell, road.points.front())),
                    NearestNode(InWorld(road.cell, road.points.back())), road.length);
    }
    for (const Place& place : map.places) {
        nodeOfPlace.push_back(NearestNode(InWorld(place.cell, place.position)));
        metresFromPlace.push_back(MetresFrom(nodeOfPlace.back()));
    }
}

void RoadGraph::Connect(int a, int b, float metres) {
    nodes[a].links.push_back({b, metres});
    nodes[b].links.push_back({a, metres});
}

int RoadGraph::NearestNode(glm::vec2 position) const {
    const auto away = [&](const Node& node) { return distance(node.position, position); };
    return int(std::ranges::min_element(nodes, {}, away) - nodes.begin());
}

std::vector<float> RoadGraph::MetresFrom(int start) const {
    using Reached = std::pair<float, int>;
    std::vector<float> metres(nodes.size(), NoWay);
    std::priority_queue<Reached, std::vector<Reached>, std::greater<>> open;
    open.emplace(0.f, start);
    while (!open.empty()) {
        const auto [walked, node] = open.top();
        open.pop();
        if (walked >= metres[node]) continue;
        metres[node] = walked;
        for (const Link& link : nodes[node].links) open.emplace(walked + link.metres, link.to);
    }
    return metres;
}

std::optional<float> RoadGraph::Metres(const Place& from, const Place& to) const {
    const float metres = metresFromPlace[IndexOf(from)][nodeOfPlace[IndexOf(to)]];
    return metres == NoWay ? std::nullopt : std::optional(metres);
}

std::optional<int> RoadGraph::Kilometres(const Place& from, const Place& to) const {
    const std::optional<float> metres = Metres(from, to);
    return metres ? std::optional(ShownKilometres(*metres)) : std::nullopt;
}

std::vector<RoadGraph::Goal> RoadGraph::GoalsAhead(CellIndex cell, glm::vec3 point, glm::vec2 direction) const {
    // The link that passes nearest and runs the asked way.
    const glm::vec2 here = InWorld(cell, point);
    int behind = -1, ahead = -1;
    float least = NoWay;
    for (int from = 0; from < int(nodes.size()); from++) {
        for (const Link& link : nodes[from].links) {
            const glm::vec2 start = nodes[from].position, span = nodes[link.to].position - start;
            const float part = std::clamp(dot(here - start, span) / dot(span, span), 0.f, 1.f);
            const float misfit = distance(start + span * part, here) + 200 * (1 - dot(normalize(span), direction));
            if (misfit < least) {
                least = misfit;
                behind = from;
                ahead = link.to;
            }
        }
    }
    std::vector<Goal> goals;
    for (const Place& place : map.places) {
        const std::vector<float>& metres = metresFromPlace[IndexOf(place)];
        if (metres[ahead] < metres[behind])
            goals.push_back({&place, ShownKilometres(metres[ahead] + distance(here, nodes[ahead].position))});
    }
    std::ranges::sort(goals, {}, [](const Goal& goal) { return std::pair(goal.kilometres, goal.place); });
    return goals;
}

const RoadGraph& TheRoadGraph() {
    static const RoadGraph graph(TheMap());
    return graph;
}

}  // namespace content::world
