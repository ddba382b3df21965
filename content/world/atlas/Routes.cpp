#include "content/world/atlas/Routes.h"

#include <set>

#include "content/world/atlas/Ferries.h"
#include "content/world/plan/lots/LotLayouts.h"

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

/// What nobody drives over in a lot: its lawns, and the ground on which goods lie, but for that of a bay.
std::vector<Patch> ClosedGround(const Lot& lot) {
    const LotLayout layout = LayoutOf(lot);
    std::vector<Patch> closed = layout.beds;
    for (const LotLayout::Floor& floor : layout.floors)
        if (floor.kind == FloorKind::Earth) closed.push_back(floor.patch);
    for (const auto& [list, row] : layout.points)
        for (int i = 0; i < row.count; i++)
            std::erase_if(closed, [point = row.At(i)](const Patch& patch) { return patch.Holds(point); });
    return closed;
}

// In rectangles, whose sides are those of what is closed.
void AddFloor(CellIndex cell, const Lot& lot, std::span<const Patch> closed, std::vector<NavTriangle>& triangles) {
    constexpr float Overlap = 4, Seam = 0.1f;  // metres; a ray that meets the latter would fall through
    const Vec2 half = lot.plot.half + Overlap;
    std::set<float> columns{-half.x, half.x}, rows{-half.y, half.y};
    for (const Patch& patch : closed) {
        columns.insert({patch.low.x, patch.high.x});
        rows.insert({patch.low.y, patch.high.y});
    }
    const auto at = [&](float right, float ahead) { return cell.ToRouteFrame(lot.plot.ToCell({right, ahead})); };
    for (auto left = columns.begin(), right = std::next(left); right != columns.end(); ++left, ++right) {
        for (auto near = rows.begin(), far = std::next(near); far != rows.end(); ++near, ++far) {
            const Vec2 middle((*left + *right) / 2, (*near + *far) / 2);
            if (std::ranges::any_of(closed, [middle](const Patch& patch) { return patch.Holds(middle); })) continue;
            const float end = *right + Seam, top = *far + Seam;
            triangles.push_back({at(*left, *near), at(*left, top), at(end, top)});
            triangles.push_back({at(*left, *near), at(end, top), at(end, *near)});
        }
    }
}

// Too steep for ground: round a lot, so that a route has to go through one of its gates, and round what is closed in
// it.
void AddFences(CellIndex cell, const Lot& lot, std::span<const Patch> closed, std::vector<NavTriangle>& triangles) {
    constexpr float Top = 16, Foot = -8, HalfGate = 11, Thickness = 5;  // metres
    const auto add = [&](Vec2 from, Vec2 to) {
        const auto at = [&](Vec2 own, float up) { return cell.ToRouteFrame(lot.plot.ToCell(own, up)); };
        triangles.push_back({at(from, Foot), at(to, Foot), at(to, Top)});
        triangles.push_back({at(from, Foot), at(to, Top), at(from, Top)});
    };
    for (const auto& [low, high] : closed) {
        const Vec2 corners[] = {low, {low.x, high.y}, high, {high.x, low.y}};
        for (size_t side = 0; side < 4; side++) add(corners[side], corners[(side + 1) % 4]);
    }
    const Vec2 half = lot.plot.half;
    add({half.x, half.y}, {half.x, -half.y});
    add({half.x, -half.y}, {-half.x, -half.y});
    add({-half.x, -half.y}, {-half.x, half.y});
    // Twice where streets run beside it, for the mesh forgets what is thinner than its cells.
    for (const float front : {half.y, half.y - Thickness}) {
        float left = -half.x;
        for (const float gate : lot.gates) add({std::exchange(left, gate + HalfGate), front}, {gate - HalfGate, front});
        add({left, front}, {half.x, front});
    }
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
        const std::vector<Patch> closed = lot.gates.empty() ? std::vector<Patch>() : ClosedGround(lot);
        AddFloor(index, lot, closed, triangles);
        if (!lot.gates.empty()) AddFences(index, lot, closed, triangles);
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
