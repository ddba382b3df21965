// Side streets grow at right angles from a town's main streets until something stands in their way; cross streets
// between neighbours close the blocks.
#include "content/world/plan/Cell.h"

namespace content::world {
namespace {

class StreetPlanner {
public:
    StreetPlanner(Cell& plannedCell, const Town& plannedTown)
        : cell(plannedCell), roads(cell.roads), town(plannedTown) {}

    void GrowFrom(int main, int side) {
        const Way& way = roads.ways[main];
        Dice dice(town.place->id, int(way.Length()), side);
        int previous = NoWay;
        float previousAlong = -FarAway;
        for (float along = dice.Between(70, 90); along < way.Length() - 70; along += 12) {
            const Sample start = way.At(along);
            if (!start.town || start.bridge || town.Outskirts(OnMap(start.position)) > 0.9f ||
                IsCrowded(main, start, side))
                continue;
            const int street = Grow(main, start, side, 170 + (town.IsCity() ? 330 : 90) * dice.Roll());
            if (street == NoWay) continue;
            if (along - previousAlong < 175) AddCrossStreets(previous, street);
            previous = street;
            previousAlong = along;
            along += dice.Between(76, 116);
        }
    }

private:
    // No mouth close to another on the same side, and none near a junction of main roads.
    bool IsCrowded(int main, const Sample& start, int side) const {
        for (const Way& other : roads.ways) {
            for (int end : {0, 1}) {
                const bool sameSide = dot(OnMap(other.Tip(1 - end) - start.position), start.Side(side)) > 0;
                const float room = other.IsMain() ? 105 : sameSide ? 50 : 0;
                if (other.ends[end].opensInto != NoWay && MapDistance(other.Tip(end), start.position) < room)
                    return true;
            }
        }
        return roads.Nearest(OnMap(start.position), 40, {main, true}).has_value();
    }

    bool IsBuildingLand(Vec2 point) const {
        const float height = cell.country.Height(point);
        return town.Outskirts(point) < 0.96f && Outwards(point) < HalfCell - 60 && height > 2.5f &&
               std::abs(height - town.middle.y) < 9 && !cell.NearestLot(point, 15) &&
               cell.country.ShoreAt(point).away > 30;
    }

    bool CanJoin(const NearWay& other, Vec2 direction) const {
        const Way& way = roads.ways[other.way];
        const bool street = way.kind == WayKind::Street || (way.kind <= WayKind::Road && other.sample.town);
        return street && !other.sample.bridge && std::abs(dot(other.sample.ahead, direction)) < 0.62f &&
               other.along > 40 && other.along < way.Length() - 30 &&
               !IsCrowded(other.way, other.sample, other.aside < 0 ? Left : Right);
    }

    int Grow(int main, const Sample& start, int side, float longest) {
        const Vec2 from = OnMap(start.position), direction = start.Side(side);
        const float outer = roads.ways[main].Outer(start, side);
        float reach = 0;
        for (float ahead = outer + 3; ahead < outer + longest; ahead += 6) {
            const Vec2 point = from + direction * ahead;
            if (!IsBuildingLand(point) ||
                (ahead > 60 && roads.Nearest(point, 30) && roads.Nearest(point, 30)->way == main))
                break;
            const auto other = roads.Nearest(point, 42, {.except = main});
            if (other && other->edge < 10) {
                if (ahead > 70 && CanJoin(*other, direction)) return Meet(main, start, direction, *other);
                reach -= 18;
                break;
            }
            if (other && ahead > outer + 30 && std::abs(dot(other->sample.ahead, direction)) > 0.7f) break;
            reach = ahead;
        }
        if (reach < outer + 50) return NoWay;
        const Vec2 end = from + direction * reach;
        const Vec3 line[] = {start.position, AtHeight(end, cell.country.Height(end))};
        return roads.Add(WayKind::Street, line, main, NoWay);
    }

    int Meet(int main, const Sample& start, Vec2 direction, const NearWay& other) {
        const Vec2 across = RightOf(other.sample.ahead);
        const float ahead = dot(OnMap(other.sample.position - start.position), across) / dot(direction, across);
        const Vec3 line[] = {start.position, AtHeight(OnMap(start.position) + direction * ahead, other.height)};
        return roads.Add(WayKind::Street, line, main, other.way);
    }

    void AddCrossStreets(int first, int second) {
        for (float along : {100.f, 188.f, 276.f, 364.f, 452.f}) {
            if (std::min(roads.ways[first].Length(), roads.ways[second].Length()) < along + 30) return;
            const Vec3 line[] = {roads.ways[first].At(along).position, roads.ways[second].At(along).position};
            bool clear = distance(line[0], line[1]) > 45;
            for (float part = 0.1f; part < 0.95f && clear; part += 0.1f) {
                const Vec2 point = OnMap(mix(line[0], line[1], part));
                const auto other = roads.Nearest(point, 12, {.except = first});
                clear = IsBuildingLand(point) && (!other || other->way == second);
            }
            if (clear) roads.Add(WayKind::Street, line, first, second);
        }
    }

    Cell& cell;
    RoadNet& roads;
    const Town& town;
};

}  // namespace

void GrowStreets(Cell& cell) {
    const int known = int(cell.roads.ways.size());
    for (const Town& town : cell.country.Towns()) {
        for (int main = 0; main < known; main++) {
            for (int side : BothSides) {
                if (cell.roads.ways[main].kind <= WayKind::Road) StreetPlanner(cell, town).GrowFrom(main, side);
            }
        }
    }
}

}  // namespace content::world
