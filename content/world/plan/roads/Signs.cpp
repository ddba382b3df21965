// Signs: names of towns, speed limits, and where each road leads, with the distances of the whole world's road graph.
#include "content/world/map/RoadGraph.h"
#include "content/world/plan/country/Ground.h"

namespace content::world {
namespace {

constexpr uint32_t HighwayBlue = 0x0F5A9C, RoadGreen = 0x2F6B45, TownPetrol = 0x14323F;
using Arrow = Sign::Arrow;
using Lines = std::vector<Sign::Line>;

// A point of a road, for those who drive one way.
struct Approach {
    const Way& way;
    float along;
    int direction;

    Approach Before(float metres) const { return {way, along - metres * float(direction), direction}; }
    bool Exists() const { return along > way.Begin() && along < way.Finish(); }
    Vec2 Ahead() const { return way.At(along).ahead * float(direction); }
};

// The nearest place that way, and then the nearest cities.
Lines Goals(const Cell& cell, const Approach& from, Arrow arrow, size_t most) {
    const Vec3 position = from.way.At(from.along).position;
    Lines lines;
    for (const RoadGraph::Goal& goal : TheRoadGraph().GoalsAhead(cell.country.cell, position, from.Ahead())) {
        const Vec3 middle = goal.place->position + cell.country.cell.OffsetOf(goal.place->cell);
        const bool here = MapDistance(middle, position) < goal.place->radius && goal.place->kind != PlaceKind::Special;
        const bool worthIt =
            goal.place->kind == PlaceKind::City || (lines.empty() && (most > 1 || goal.kilometres < 40));
        if (!here && worthIt && lines.size() < most) lines.push_back({goal.place->ShownName(), goal.kilometres, arrow});
    }
    return lines;
}

// The nearest point before the wanted one where nothing opens and no tunnel runs.
std::optional<Approach> RoomForSign(const Approach& wanted) {
    for (float earlier = 0; earlier < 100; earlier += 8) {
        const Approach at = wanted.Before(earlier);
        if (at.Exists() && !at.way.IsOpen(at.direction, at.along, 6) && !at.way.At(at.along).tunnel) return at;
    }
    return {};
}

Spot Verge(Cell& cell, const Approach& at, float beyondEdge) {
    const Vec3 position = at.way.Beside(at.way.At(at.along), at.direction, beyondEdge);
    // Nothing grows or is built in front of it.
    cell.Occupy({OnMap(position) - at.Ahead() * 9.f, {std::min(beyondEdge, 1.8f), 11}, at.Ahead()});
    return {position, YawOf(-at.Ahead())};
}

void PutSign(Cell& cell, const Approach& wanted, const Lines& lines, uint32_t colour = 0) {
    const std::optional<Approach> at = RoomForSign(wanted);
    if (!at || lines.empty()) return;
    const Sample sample = at->way.At(at->along);
    const bool highway = sample.highway > 0.95f,
               overhead = highway && colour == 0 && !at->way.IsOpen(Median, at->along, 2);
    Sign sign{Verge(cell, *at, sample.town ? 2.3f : 3.4f), lines, colour ? colour : highway ? HighwayBlue : RoadGreen};
    if (overhead) {
        sign.span = at->way.Outer(sample, at->direction) + 1.4f;
        sign.spot.position = sample.Aside(float(at->direction) * sign.span / 2);
    }
    cell.signs.push_back(sign);
}

void PutSymbol(Cell& cell, const Approach& wanted, const char* model) {
    if (const std::optional<Approach> at = RoomForSign(wanted)) {
        const Spot spot = Verge(cell, *at, 1.4f);
        cell.things.push_back({model, spot.position, spot.yaw});
    }
}

void SignTownEdges(Cell& cell, const Way& way) {
    for (int i = 1; i < way.Count(); i++) {
        if (way.samples[i].town == way.samples[i - 1].town) continue;
        const int inwards = way.samples[i].town ? Right : Left;
        const Approach entering{way, float(i) * Way::Step, inwards}, leaving{way, entering.along, -inwards};
        const Town& town = cell.country.NearestTown(OnMap(way.samples[i].position));
        PutSign(cell, entering, {{town.place->ShownName()}}, TownPetrol);
        PutSymbol(cell, entering.Before(50), "limit 50");
        PutSymbol(cell, leaving, "limit 120");
        PutSign(cell, leaving.Before(-140), Goals(cell, leaving.Before(-140), Arrow::None, 3));
    }
}

Arrow Towards(Vec2 ahead, Vec2 turning) { return dot(turning, RightOf(ahead)) > 0 ? Arrow::Right : Arrow::Left; }

void SignJunction(Cell& cell, const Mouth& mouth) {
    const Way &way = cell.roads.ways[mouth.way], &target = cell.roads.ways[mouth.target];
    const Approach leaving{way, way.AlongFromEnd(mouth.end, way.ends[mouth.end].cut + 40), mouth.end ? Left : Right};
    const Approach arriving{way, way.AlongFromEnd(mouth.end, way.ends[mouth.end].cut + 4), -leaving.direction};
    if (!mouth.town || target.kind == WayKind::Ring) PutSymbol(cell, arriving, "give way");
    if (target.kind == WayKind::Ring) {
        PutSign(cell, leaving, Goals(cell, leaving, Arrow::None, 2));
        return;
    }
    Lines atTheEnd;
    for (int direction : BothSides) {
        const Approach beyond = Approach{target, mouth.along, direction}.Before(-70);
        Lines lines = Goals(cell, beyond, Arrow::Ahead, 1);
        for (const Sign::Line& line : Goals(cell, leaving, Towards(beyond.Ahead(), leaving.Ahead()), 2))
            lines.push_back(line);
        PutSign(cell, beyond.Before(70 + (mouth.town ? 90 : target.kind == WayKind::Highway ? 230 : 130)), lines);
        for (const Sign::Line& line : Goals(cell, beyond, direction == mouth.side ? Arrow::Right : Arrow::Left, 1))
            atTheEnd.push_back(line);
    }
    PutSign(cell, arriving.Before(80), atTheEnd);
}

void SignServiceArea(Cell& cell, const Lot& lot) {
    const auto road = cell.roads.NearestMain(lot.plot.ToMap({0, lot.plot.half.y}));
    for (int direction : BothSides) {
        if (road)
            PutSymbol(cell, Approach{cell.roads.ways[road->way], road->along, direction}.Before(320), "services ahead");
    }
}

}  // namespace

void PlaceSigns(Cell& cell) {
    for (const Way& way : cell.roads.ways) {
        if (way.kind <= WayKind::Road) SignTownEdges(cell, way);
    }
    for (const Mouth& mouth : cell.roads.mouths) {
        if (cell.roads.ways[mouth.way].IsMain()) SignJunction(cell, mouth);
    }
    for (const Lot& lot : cell.lots) {
        if (lot.kind == LotKind::ServiceArea) SignServiceArea(cell, lot);
    }
}

}  // namespace content::world
