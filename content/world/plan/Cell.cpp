#include "content/world/plan/Cell.h"

#include "content/world/plan/roads/MainRoads.h"

namespace content::world {

std::vector<RoadsideRow> Cell::Marks(std::string_view kind) const {
    std::vector<RoadsideRow> marks;
    for (RoadsideRow mark : country.map.roadside) {
        mark.position += country.cell.OffsetOf(mark.cell);
        if (mark.kind.starts_with(kind) && Outwards(OnMap(mark.position)) < HalfCell + 800) marks.push_back(mark);
    }
    return marks;
}

void Cell::AddLot(const Lot& lot) {
    lotBuckets.Add(lot.plot.middle, length(lot.plot.half) + 60, uint16_t(lots.size()));
    lots.push_back(lot);
}

const Lot* Cell::NearestLot(Vec2 point, float reach) const {
    const Lot* nearest = nullptr;
    for (uint16_t index : lotBuckets.At(point)) {
        const float away = lots[index].plot.Away(point);
        if (away < reach) {
            reach = away;
            nearest = &lots[index];
        }
    }
    return nearest;
}

bool Cell::IsBuiltOn(const Plot& plot, float room) const {
    const auto touchesLot = [&](uint16_t index) { return lots[index].plot.Touches(plot, std::max(room, 2.f)); };
    const auto touches = [&](const Plot& other) { return other.Touches(plot, room); };
    return std::ranges::any_of(lotBuckets.At(plot.middle), touchesLot) ||
           std::ranges::any_of(footprints.At(plot.middle), touches);
}

bool Cell::IsFree(const Plot& plot, float toRoads, float toOthers) const {
    if (IsBuiltOn(plot, toOthers)) return false;
    float lowest = FarAway, highest = -FarAway;
    for (Vec2 corner : {Vec2(-1, -1), Vec2(1, -1), Vec2(1, 1), Vec2(-1, 1)}) {
        const Vec2 point = plot.ToMap(plot.half * corner);
        const float height = country.Height(point);
        if (height < 2.2f || country.ShoreAt(point).away < 18) return false;
        lowest = std::min(lowest, height);
        highest = std::max(highest, height);
    }
    const glm::ivec2 probes = glm::ivec2(plot.half / 6.f) + 1;
    for (int row = -probes.y; row <= probes.y; row++) {
        for (int column = -probes.x; column <= probes.x; column++) {
            if (roads.Nearest(plot.ToMap(plot.half * Vec2(column, row) / Vec2(probes)), toRoads)) return false;
        }
    }
    return highest - lowest < 3.5f;
}

bool Cell::IsGlade(Vec2 point) const {
    return std::ranges::any_of(glades.At(point), [&](const Plot& glade) { return glade.Away(point) == 0; });
}

void Cell::Occupy(const Plot& plot) {
    constexpr float LargestNeighbour = 36;
    footprints.Add(plot.middle, length(plot.half) + LargestNeighbour, plot);
}

Cell PlanRoadsAndLots(const WorldMap& map, CellIndex index) {
    Cell cell(map, index);
    LayMainRoads(cell.country, cell.roads);
    PlaceLots(cell);
    LayDrives(cell);
    return cell;
}

Cell PlanCell(const WorldMap& map, CellIndex index) {
    Cell cell = PlanRoadsAndLots(map, index);
    LayTracks(cell);
    ReserveJunctions(cell);
    PlaceSquares(cell);
    GrowStreets(cell);
    cell.roads.OpenMouths();
    DressLots(cell);
    PlaceSpeedChecks(cell);
    PlaceSigns(cell);
    PlaceBarriers(cell);
    BuildHouses(cell);
    PlaceSights(cell);
    AnnounceLayBys(cell);
    FurnishRoads(cell);
    FurnishPavements(cell);
    return cell;
}

}  // namespace content::world
