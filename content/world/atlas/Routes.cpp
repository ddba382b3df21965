#include "content/world/atlas/Routes.h"

#include "content/world/atlas/Ferries.h"

namespace content::world {
namespace {

using engine::NavTriangle;

constexpr float HalfStrip =
    12;  // a path hugs the inside of every bend, and must still lie on the road that the map draws

// The line is in the frame of the cell.
void AddStrip(CellIndex cell, const std::vector<Vec3>& line, float half, std::vector<NavTriangle>& triangles) {
    const auto edge = [&](size_t i, int side) {
        const Vec2 ahead = normalize(OnMap(line[std::min(i + 1, line.size() - 1)] - line[i - (i > 0)]));
        return cell.ToRouteFrame(line[i] + AtHeight(RightOf(ahead) * half * float(side), 0));
    };
    for (size_t i = 0; i + 1 < line.size(); i++) {
        triangles.push_back({edge(i, Left), edge(i + 1, Left), edge(i + 1, Right)});
        triangles.push_back({edge(i, Left), edge(i + 1, Right), edge(i, Right)});
    }
}

// Round a lot, but for its gates: too steep for ground, so that a route has to go through one of those.
void AddFence(CellIndex cell, const Lot& lot, std::vector<NavTriangle>& triangles) {
    constexpr float Top = 16, Foot = -8, HalfGate = 9;  // metres
    const auto add = [&](Vec2 from, Vec2 to) {
        const auto at = [&](Vec2 own, float up) { return cell.ToRouteFrame(lot.plot.ToCell(own, up)); };
        triangles.push_back({at(from, Foot), at(to, Foot), at(to, Top)});
        triangles.push_back({at(from, Foot), at(to, Top), at(from, Top)});
    };
    const Vec2 half = lot.plot.half;
    add({half.x, half.y}, {half.x, -half.y});
    add({half.x, -half.y}, {-half.x, -half.y});
    add({-half.x, -half.y}, {-half.x, half.y});
    float left = -half.x;
    for (const float gate : lot.gates) add({std::exchange(left, gate + HalfGate), half.y}, {gate - HalfGate, half.y});
    add({left, half.y}, {half.x, half.y});
}

}  // namespace

std::vector<NavTriangle> RouteStrips(const Cell& cell) {
    constexpr float Spacing = 28, Overlap = 30;
    const CellIndex index = cell.country.cell;
    std::vector<NavTriangle> triangles;
    for (const Way& way : cell.roads.ways) {
        std::vector<Vec3> line;
        const int pieces = int(std::ceil(way.Length() / (way.kind == WayKind::Ring ? 10 : Spacing)));
        for (float along : Steps(0, way.Length(), pieces)) {
            const Vec3 point = way.At(along).position;
            if (Outwards(OnMap(point)) < HalfCell + Overlap)
                line.push_back(point);
            else
                AddStrip(index, std::exchange(line, {}), HalfStrip, triangles);
        }
        AddStrip(index, line, HalfStrip, triangles);
    }
    for (const Lot& lot : cell.lots) {
        const Plot& plot = lot.plot;
        if (Outwards(plot.middle) >= HalfCell) continue;
        AddStrip(index, {plot.ToCell({0, -plot.half.y - 4}), plot.ToCell({0, plot.half.y + 4})}, plot.half.x + 4,
                 triangles);
        if (!lot.gates.empty()) AddFence(index, lot, triangles);
    }
    return triangles;
}

engine::NavSettings RouteSettings() {
    engine::NavSettings settings{
        .cellSize = 1.25f, .cellHeight = 0.25f, .agentRadius = 0, .agentHeight = 3, .stepHeight = 1.5f};
    settings.areaCosts[FerryArea] = 4;  // a road is taken even where the sea is shorter
    return settings;
}

}  // namespace content::world
