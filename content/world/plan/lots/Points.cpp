#include "content/world/plan/lots/Points.h"

#include "content/world/plan/lots/LotLayouts.h"

namespace content::world {
namespace {

void AddPointsOf(const Lot& lot, PlacePoints& place) {
    const LotLayout layout = LayoutOf(lot);
    for (const LotLayout::Points& points : layout.points) {
        for (int i = 0; i < points.row.count; i++) {
            const Spot spot = points.row.On(lot.plot, i);
            place.lists[std::string(points.list)].push_back({spot.position, engine::Repeat(spot.yaw, 360)});
        }
    }
    for (float right : lot.gates)
        place.gates.push_back({lot.plot.ToCell({right, lot.plot.half.y}), engine::Repeat(lot.plot.Yaw(), 360)});
}

// A special road's gate is on the road, before its first station.
void AddGate(const Cell& cell, PlacePoints& place) {
    const Vec3 station = place.lists.at("truckSpawnPointList").front().position;
    const NearWay road = cell.roads.NearestMain(OnMap(station)).value();
    const Way& way = cell.roads.ways[road.way];
    const bool forwards = way.AlongNearest(OnMap(place.lists.at("truckSpawnPointList").back().position)) > road.along;
    const Sample gate = way.At(road.along + (forwards ? -60.f : 60.f));
    place.lists["cargoEnter"].push_back(
        {gate.position, engine::Repeat(YawOf(forwards ? gate.ahead : -gate.ahead), 360)});
}

bool IsWayside(const Lot& lot) { return lot.kind == LotKind::ServiceArea || lot.kind == LotKind::LayBy; }

}  // namespace

std::vector<PlacePoints> PointsOf(const Cell& cell) {
    constexpr const char* KindNames[] = {"city", "village", "special"};
    const CellIndex index = cell.country.cell;
    std::vector<PlacePoints> places;
    for (const Place& place : cell.country.map.places) {
        if (place.cell != index) continue;
        PlacePoints& points =
            places.emplace_back(PlacePoints{place.id, KindNames[size_t(place.kind)], index.row, index.column, {}});
        for (const Lot& lot : cell.lots) {
            if (lot.place == &place && !IsWayside(lot)) AddPointsOf(lot, points);
        }
        if (place.kind == PlaceKind::Special) AddGate(cell, points);
    }
    for (const Lot& lot : cell.lots) {
        if (IsWayside(lot) && Outwards(lot.plot.middle) < HalfCell)
            AddPointsOf(lot, places.emplace_back(PlacePoints{"", "other", index.row, index.column, {}}));
    }
    return places;
}

}  // namespace content::world
