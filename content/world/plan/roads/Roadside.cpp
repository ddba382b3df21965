// What belongs to single places of the roads: traffic lights, the lamps of junctions, speed checks, level crossings.
#include "content/tables/TrafficLights.h"
#include "content/world/plan/country/Ground.h"

namespace content::world {
namespace {

// Where the through road's traffic waits: before all mouths of the junction.
void AddThroughSignals(Cell& cell, int junction, const Mouth& mouth) {
    const Way& way = cell.roads.ways[mouth.target];
    float first = mouth.along, last = mouth.along;
    for (const Way::Gap& gap : way.gaps) {
        if (gap.side == Median && gap.from < mouth.along + 20 && gap.to > mouth.along - 20) {
            first = std::min(first, gap.from);
            last = std::max(last, gap.to);
        }
    }
    cell.signals.push_back({mouth.target, first - 6, Right, junction, true});
    cell.signals.push_back({mouth.target, last + 6, Left, junction, true});
}

// In a city that only one main road runs through, the lights guard a zebra.
void AddCrossingSignals(Cell& cell, int junction, Vec3 wanted) {
    constexpr float Clear = 22;  // metres from every mouth
    const auto road = cell.roads.NearestMain(OnMap(wanted));
    if (!road) return;
    const Way& way = cell.roads.ways[road->way];
    for (float away = 0; away < 300; away += 8) {
        for (float along : {road->along - away, road->along + away}) {
            const Sample there = way.At(along);
            if (way.IsOpen(Left, along, Clear) || way.IsOpen(Right, along, Clear) || !there.town || there.bridge ||
                along < way.Begin() + Clear || along > way.Finish() - Clear)
                continue;
            for (int direction : BothSides)
                cell.signals.push_back(
                    {road->way, along - TrafficLights::MastToZebra * float(direction), direction, junction, true});
            return;
        }
    }
}

void AddSignals(Cell& cell) {
    int junction = 0;
    for (const RoadsideRow& mark : cell.Marks("traffic_light")) {
        bool noArms = true;
        for (Mouth& mouth : cell.roads.mouths) {
            const Way& way = cell.roads.ways[mouth.way];
            if (!way.IsMain() || MapDistance(mouth.middle, mark.position) > 60 || mouth.signals) continue;
            mouth.signals = true;
            if (std::exchange(noArms, false)) AddThroughSignals(cell, junction, mouth);
            const float along = way.AlongFromEnd(mouth.end, way.ends[mouth.end].cut + 7);
            cell.signals.push_back({mouth.way, along, mouth.end ? Right : Left, junction, false});
        }
        if (noArms) AddCrossingSignals(cell, junction, mark.position);
        junction++;
    }
    for (const Signal& signal : cell.signals) {
        const Way& way = cell.roads.ways[signal.way];
        const Sample sample = way.At(signal.along);
        // No tree hides it.
        cell.Occupy({OnMap(way.Beside(way.At(signal.along - 12.f * float(signal.direction)), signal.direction, 1.6f)),
                     {1, 16},
                     sample.ahead});
        cell.things.push_back({"signal mast", way.Beside(sample, signal.direction, 0.7f, 0.1f),
                               YawOf(-sample.ahead * float(signal.direction))});
    }
}

// Junctions in towns and on highways are lit from their corners, but not from sharp ones, of which trailers cut the
// most. A roundabout has a fountain.
void DressJunctions(Cell& cell) {
    constexpr float BehindKerb = 4.5f, Sharp = -0.6f;  // m, a cosine
    for (const Mouth& mouth : cell.roads.mouths) {
        const Way& way = cell.roads.ways[mouth.way];
        const auto sharesCorner = [&](const Mouth& other) {
            return &other != &mouth && other.target == mouth.target && other.side == mouth.side &&
                   std::abs(other.along - mouth.along) < 60;
        };
        if (!way.IsMain() || !(mouth.town || way.kind == WayKind::Highway) ||
            std::ranges::any_of(cell.roads.mouths, sharesCorner))
            continue;
        for (const std::vector<Vec3>& edge : mouth.edges) {
            const Vec3 corner = edge[edge.size() / 2];
            const Vec2 one = normalize(OnMap(corner - edge[1])),
                       other = normalize(OnMap(corner - edge[edge.size() - 2]));
            const Vec2 out = normalize(one + other);
            const Vec3 foot = corner - AtHeight(out * BehindKerb, 0);
            if (dot(one, other) < Sharp && !cell.roads.IsPaved(OnMap(foot), 1))
                cell.things.push_back({"floodlight", foot, YawOf(out)});
        }
    }
    for (const RoadsideRow& mark : cell.Marks("roundabout"))
        cell.things.push_back({.model = "fountain", .position = mark.position + Up * 0.9f, .size = 1.4f});
}

}  // namespace

void PlaceSpeedChecks(Cell& cell) {
    for (const RoadsideRow& mark : cell.Marks("speed_check")) {
        const auto road = cell.roads.NearestMain(OnMap(mark.position));
        if (!road) continue;
        const int side = dot(road->sample.ahead, Heading(mark.facing)) > 0 ? Right : Left;
        Way& way = cell.roads.ways[road->way];
        const Vec3 position = way.Beside(road->sample, side, 2.6f, -0.05f);
        cell.speedChecks.push_back({position, YawOf(road->sample.ahead * float(side))});
        cell.Occupy({OnMap(position), {4, 12}, road->sample.ahead});
        way.gaps.push_back({side, road->along - 14, road->along + 14});  // no rail runs through the patrol car
    }
}

// Straight and level, since the train moves along one axis. Both ends hide in a shed.
void LayTracks(Cell& cell) {
    constexpr float Reach = 185;
    for (const RoadsideRow& mark : cell.Marks("level_crossing")) {
        const auto road = cell.roads.NearestMain(OnMap(mark.position));
        if (!road) continue;
        const Sample& sample = road->sample;
        cell.crossings.push_back({sample, cell.roads.ways[road->way].Outer(sample, Right)});
        cell.Occupy({OnMap(sample.position), {17, 11}, sample.ahead});
        for (int side : BothSides) {
            const Vec3 line[] = {cell.roads.ways[road->way].Beside(sample, side, 0),
                                 sample.position + AtHeight(sample.Side(side) * Reach, 0)};
            cell.roads.Add(WayKind::Track, line, NoWay, NoWay);
            cell.roads.ways[road->way].gaps.push_back({side, road->along - 6, road->along + 6});
            cell.things.push_back({"engine shed", line[1], YawOf(-sample.Side(side))});
        }
        cell.roads.ways[road->way].gaps.push_back({Median, road->along - 4, road->along + 4});
    }
}

// Mouths are opened only when all streets are there, but no square may be laid where their corners will be.
void ReserveJunctions(Cell& cell) {
    RoadNet opened = cell.roads;
    opened.OpenMouths();
    for (const Mouth& mouth : opened.mouths) {
        for (const std::vector<Vec3>& rim : mouth.rims) {
            for (size_t i = 2; i + 2 < rim.size() && opened.ways[mouth.way].IsMain(); i++)
                cell.Occupy({OnMap(rim[i]), Vec2(1)});
        }
    }
}

void FurnishRoads(Cell& cell) {
    AddSignals(cell);
    DressJunctions(cell);
    FurnishOpenRoads(cell);
}

}  // namespace content::world
