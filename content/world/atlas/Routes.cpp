#include "content/world/atlas/Routes.h"

namespace content::world {
namespace {

using engine::NavTriangle;

constexpr float HalfStrip = 20;

// The line is in the frame of the cell.
void AddStrip(CellIndex cell, const std::vector<Vec3>& line, float half, uint8_t area,
              std::vector<NavTriangle>& triangles) {
    const auto edge = [&](size_t i, int side) {
        const Vec2 ahead = normalize(OnMap(line[std::min(i + 1, line.size() - 1)] - line[i - (i > 0)]));
        return cell.ToRouteFrame(line[i] + AtHeight(RightOf(ahead) * half * float(side), 0));
    };
    for (size_t i = 0; i + 1 < line.size(); i++) {
        triangles.push_back({edge(i, Left), edge(i + 1, Left), edge(i + 1, Right), area});
        triangles.push_back({edge(i, Left), edge(i + 1, Right), edge(i, Right), area});
    }
}

const Lot& QuayOf(const std::vector<Cell>& cells, const Place& port) {
    const Cell& cell = *std::ranges::find(cells, port.cell, [](const Cell& one) { return one.country.cell; });
    return *std::ranges::find_if(cell.lots,
                                 [&](const Lot& lot) { return lot.kind == LotKind::Quay && lot.place == &port; });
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
                AddStrip(index, std::exchange(line, {}), HalfStrip, 0, triangles);
        }
        AddStrip(index, line, way.IsMain() ? HalfStrip : 14, 0, triangles);
    }
    for (const Lot& lot : cell.lots) {
        const Plot& plot = lot.plot;
        if (Outwards(plot.middle) < HalfCell)
            AddStrip(index, {plot.ToCell({0, -plot.half.y - 4}), plot.ToCell({0, plot.half.y + 4})}, plot.half.x + 4, 0,
                     triangles);
    }
    return triangles;
}

std::vector<NavTriangle> FerryLanes(const std::vector<Cell>& cells) {
    const WorldMap& map = cells.front().country.map;
    std::vector<NavTriangle> triangles;
    for (const RoadRow& ferry : map.roads) {
        if (ferry.kind != RoadClass::Ferry) continue;
        std::vector<Vec3> line(ferry.points.begin() + 1, ferry.points.end() - 1);
        // It passes above the ocean lanes that it crosses, or they would cut it for searches that avoid them.
        for (Vec3& point : line) point.y = ferry.CountsAsRoad() ? 24 : 0;
        for (const std::string& port : {ferry.from, ferry.to}) {
            const Place& place = *map.FindPlace(port);
            const Plot& quay = QuayOf(cells, place).plot;
            const Vec3 offset = ferry.cell.OffsetOf(place.cell);
            std::ranges::reverse(line);
            line.push_back(quay.ToCell({0, quay.half.y + 90}) + offset);
            line.push_back(quay.ToCell({0, quay.half.y - 10}) + offset);
        }
        AddStrip(ferry.cell, line, HalfStrip, ferry.CountsAsRoad() ? 0 : FerryArea, triangles);
    }
    return triangles;
}

void AddJumpPoints(const std::vector<Cell>& cells, engine::TemplateObject& parent) {
    const WorldMap& map = cells.front().country.map;
    const auto quayOf = [&](const std::string& port) {
        const Place& place = *map.FindPlace(port);
        return place.cell.ToRouteFrame(QuayOf(cells, place).plot.ToCell({0, 0}));
    };
    int number = 0;
    for (const RoadRow& ferry : map.roads) {
        if (ferry.kind != RoadClass::Ferry) continue;
        for (const auto& [from, to] : {std::pair(ferry.from, ferry.to), std::pair(ferry.to, ferry.from)}) {
            const std::string pair = engine::Concat("JumpPoint", ++number);
            parent.AddChild(pair + "_in", quayOf(from));
            parent.AddChild(pair + "_out", quayOf(to));
        }
    }
}

engine::NavSettings RouteSettings() {
    engine::NavSettings settings{
        .cellSize = 1.25f, .cellHeight = 0.25f, .agentRadius = 0, .agentHeight = 3, .stepHeight = 1.5f};
    settings.areaCosts[FerryArea] = 4;  // a road is taken even where the sea is shorter
    return settings;
}

}  // namespace content::world
