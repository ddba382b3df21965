#include "content/world/surfaces/Surfaces.h"

#include "content/world/plan/country/Ground.h"
#include "content/world/surfaces/Paving.h"

namespace content::world {
namespace {

// Bands that reach under the banks and are mitred where they meet.
//
// The shader draws foam along the banks: where uv.y is 1, uv.x counts the metres from there.
class RiverBand {
public:
    RiverBand(const Country& land, const River& drawn, Mesh& into) : country(land), river(drawn), mesh(into) {}

    void Add(size_t segment, bool near) {
        constexpr float Rows = 14;  // metres apart
        const Vec3 from = river.line[segment], to = river.line[segment + 1];
        const Vec3 sideFrom = Side(segment), sideTo = Side(segment + 1);
        const int rows = near ? int(distance(from, to) / Rows) + 1 : 1;
        for (int row = 0; row <= rows; row++) {
            const float part = float(row) / float(rows);
            const uint32_t here = AddRow(mix(from, to, part), mix(sideFrom, sideTo, part), near);
            for (uint32_t column = 1; column < Columns && row > 0; column++)
                mesh.Quad(here + column - 1 - Columns, here + column - Columns, here + column, here + column - 1);
        }
    }

private:
    static constexpr uint32_t Columns = 7;

    Vec3 Side(size_t i) const {
        const Vec3 span = river.line[std::min(i + 1, river.line.size() - 1)] - river.line[i - (i > 0)];
        return AtHeight(RightOf(normalize(OnMap(span))), 0);
    }

    uint32_t AddRow(Vec3 middle, Vec3 side, bool near) {
        constexpr float Strip = 6, Dry = 3.3f;  // metres from the river's bed at which the bank leaves the water
        const Look water{Hex(0x2F5650), Made::Water};
        const float outer = river.width * 0.58f + 10, usual = river.width / 2 + Dry;
        const auto put = [&](float aside, float fromBank) {
            return mesh.Point(middle + side * aside, Up, water, {fromBank, near ? 1 : 0});
        };
        const auto bankAt = [&](float hand) {
            const float beyond = country.ShoreAt(OnMap(middle + side * usual * hand)).away - Dry;
            return std::clamp(usual - beyond, usual * 0.8f, outer - 1);
        };
        const float left = bankAt(-1), right = bankAt(1);
        const uint32_t first = put(-outer, left - outer);
        put(-left, 0);
        put(Strip - left, Strip);
        put(0, Strip);
        put(right - Strip, Strip);
        put(right, 0);
        put(outer, right - outer);
        return first;
    }

    const Country& country;
    const River& river;
    Mesh& mesh;
};

void AddRivers(const Cell& cell, TileSquare square, Fineness fineness, Mesh& mesh) {
    for (const River& river : cell.country.Rivers()) {
        for (size_t i = 0; i + 1 < river.line.size(); i++) {
            const Vec3 from = river.line[i], to = river.line[i + 1];
            const bool sea = std::max(from.y, to.y) < 0.05f;  // its water is there already
            if (!sea && square.Holds((from + to) / 2.f) && std::abs(from.y - to.y) <= SteepestRiver)
                RiverBand(cell.country, river, mesh).Add(i, fineness.Shows(1));
        }
    }
}

void AddWires(const Cell& cell, TileSquare square, Mesh& mesh) {
    for (const std::vector<Spot>& poles : cell.powerLines) {
        for (size_t i = 0; i + 1 < poles.size(); i++) {
            for (float x : {-0.95f, 0.95f}) {
                if (!square.Holds(poles[i].position)) break;
                const auto top = [&](const Spot& pole) { return Placed(At(pole.position, pole.yaw), {x, 8.85f, 0}); };
                Line3 wire;
                for (float part : Steps(0, 1, 4))
                    wire.push_back(mix(top(poles[i]), top(poles[i + 1]), part) - Up * 4.4f * part * (1 - part));
                mesh.Tube({Hex(0x1C1F22), Made::Matt}, wire, 0.014f, 3);
            }
        }
    }
}

// The border ends the cell wherever no road leaves it.
void ForBorderSpans(const Cell& cell, TileSquare square, const std::function<void(Vec2 from, Vec2 to)>& visit) {
    constexpr float Line = HalfCell - 8, Span = 16, RoomForRoad = 70;
    for (Vec2 out : {Vec2(0, 1), Vec2(1, 0), Vec2(0, -1), Vec2(-1, 0)}) {
        for (float along = -Line; along < Line; along += Span) {
            const Vec2 from = out * Line + RightOf(out) * along, to = from + RightOf(out) * Span;
            if (square.Holds(from) && !cell.roads.Nearest((from + to) / 2.f, RoomForRoad, {.mainOnly = true}))
                visit(from, to);
        }
    }
}

void AddBorderWall(const Cell& cell, TileSquare square, Mesh& mesh) {
    constexpr float Reach =
        150;  // up and down: far from the roads the solid ground is a coarse likeness of the country
    ForBorderSpans(cell, square, [&](Vec2 from, Vec2 to) {
        const auto foot = [&](Vec2 point) { return AtHeight(point, GroundHeight(cell, point) - Reach); };
        AddBarrier(mesh, foot(from), foot(to), 2 * Reach);
    });
}

}  // namespace

// Across the water only the wall goes on.
void AddBorderFence(const Cell& cell, TileSquare square, const std::function<float(Vec2)>& heightAt, Mesh& structures) {
    const Look wood{Hex(0x6C5540), Made::Matt};
    ForBorderSpans(cell, square, [&](Vec2 from, Vec2 to) {
        const Vec3 a = AtHeight(from, heightAt(from)), b = AtHeight(to, heightAt(to));
        if (std::min(a.y, b.y) <= 0.3f) return;
        for (float part : {0.f, 0.5f})
            structures.Tube(wood, {mix(a, b, part) - Up, mix(a, b, part) + Up * 1.3f}, 0.09f, 3);
        for (float up : {0.55f, 1.1f}) structures.Tube(wood, {a + Up * up, b + Up * up}, 0.06f, 3);
    });
}

Surfaces BuildSurfaces(const Cell& cell, TileSquare square, Fineness fineness) {
    Surfaces surfaces;
    if (fineness.level <= 4) {
        AddRoads(cell, square, fineness, surfaces);
        AddJunctions(cell, square, fineness, surfaces);
        AddYards(cell, square, fineness, surfaces);
    }
    if (fineness.collision) AddBorderWall(cell, square, surfaces.structures);
    AddSignBoards(cell, square, fineness, surfaces.structures);
    if (fineness.collision) return surfaces;
    AddRivers(cell, square, fineness, surfaces.ground);
    if (fineness.Shows(0)) AddWires(cell, square, surfaces.structures);
    return surfaces;
}

}  // namespace content::world
