// One side of a way, as those see it who put things along it.
#pragma once

#include "content/world/plan/Cell.h"

namespace content::world {

struct Wayside {
    Wayside(Cell& plannedCell, int wayIndex, int roadSide)
        : cell(plannedCell),
          index(wayIndex),
          way(cell.roads.ways[index]),
          side(roadSide),
          dice(cell.country.cell.Name(), index, side) {}

    /// Clear of the way's ends and of everything that opens into this side.
    bool IsClosed(float along) const {
        constexpr float Room = 4;
        return along >= way.Begin() + Room && along <= way.Finish() - Room && !way.IsOpen(side, along, Room);
    }
    /// In a bend, and until a rig runs straight again, it needs the edge of the road.
    bool IsStraight(float along) const {
        constexpr float TightestRadius = 400, Reach = 60;
        return std::ranges::all_of(Steps(-Reach, Reach, 4),
                                   [&](float ahead) { return std::abs(way.Turn(along + ahead)) < 1 / TightestRadius; });
    }
    bool IsOnAnotherWay(Vec3 point) const { return cell.roads.Nearest(OnMap(point), 1, {.except = index}).has_value(); }

    Cell& cell;
    const int index;
    const Way& way;
    const int side;
    Dice dice;
};

}  // namespace content::world
