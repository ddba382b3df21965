// Whoever has missed his turn soon comes to a place where he can turn round.
#include <map>

#include <gtest/gtest.h>

#include "content/world/map/WorldMap.h"
#include "engine/assets/Assets.h"
#include "game/world/BakedPlaces.h"
#include "game/world/traffic/Lanes.h"
#include "records/rules/MapScale.h"

namespace content::world {
namespace {

using namespace engine;
using game::Lanes;

/// What he has driven for nothing once he is back, in the kilometres that the game shows.
int Detour(float metresThere) { return int(2 * metresThere) / records::DrivenMetresPerShownKilometre; }

/// The lanes of the whole world, and the ways through its truck stops and lay-bys.
class Land {
public:
    Land() {
        for (const CellRow& row : TheMap().cells) {
            const std::string name = row.cell.Name();
            if (!row.region.empty()) cells.emplace(name, Service<Assets>().LoadNow<TrafficPoints>(TrafficKey(name)));
        }
        for (const PlacePoints& place : game::BakedPlaces()) {
            const auto drives = place.lists.find("turningPointList");
            for (size_t i = 0; drives != place.lists.end() && i + 1 < drives->second.size(); i += 2)
                turns.push_back(
                    {{place.cellX, place.cellY}, {drives->second[i].position, drives->second[i + 1].position}});
        }
    }

    /// Points at which a lane leaves a junction, or passes one.
    std::map<int, Vec3> AfterJunctions(CellIndex cell) const {
        const Lanes& lanes = cells.at(cell.Name());
        const auto isRoad = [&](int point) {
            return !lanes.IsTurn(point) && !lanes.IsPrivate(point) && !lanes.IsRoundabout(point) &&
                   !lanes.IsFastLane(point);
        };
        std::map<int, Vec3> starts;
        for (int point = 0; point < int(lanes.Points().size()); point++) {
            const std::vector<int>& followers = lanes[point].followers;
            const bool passes = isRoad(point) && followers.size() > 1 && lanes.IsTurn(followers.back());
            for (const int next : followers)
                if (isRoad(next) && (lanes.IsTurn(point) || passes)) starts.emplace(next, lanes[next].position);
        }
        return starts;
    }

    /// To the next junction, or to the first turning place before it.
    float MetresToTurn(CellIndex cell, int start) const {
        const std::vector<Vec3> way = WayToJunction(cell, start);
        std::vector<float> metres{0};
        for (size_t i = 1; i < way.size(); i++) metres.push_back(metres.back() + distance(way[i - 1], way[i]));
        Vec3 low = way.front(), high = way.front();
        for (const Vec3& at : way) low = min(low, at), high = max(high, at);
        float nearest = metres.back();
        for (const TurningPlace& turn : turns) {
            float first = metres.back();
            const auto isBeside = [&](const Vec3& drive) {
                constexpr float Beside = 64;  // m, as the line on the map has it
                const Vec3 here = drive + cell.OffsetOf(turn.cell);
                if (distance(here, clamp(here, low, high)) > Beside) return false;  // as most are
                const auto street =
                    std::ranges::min_element(way, {}, [&](const Vec3& at) { return distance(at, here); });
                first = std::min(first, metres[size_t(street - way.begin())]);
                return distance(*street, here) < Beside;
            };
            if (std::ranges::all_of(turn.drives, isBeside)) nearest = std::min(nearest, first);
        }
        return nearest;
    }

private:
    struct TurningPlace {
        CellIndex cell;
        std::array<Vec3, 2> drives;
    };

    /// Over borders, too. In the frame of the first cell.
    std::vector<Vec3> WayToJunction(const CellIndex first, int point) const {
        constexpr float OverBorder = 90;  // m from a lane's end to where it goes on
        std::vector<Vec3> way;
        Vec3 heading(0);
        for (CellIndex cell = first;;) {
            const Lanes& lanes = cells.at(cell.Name());
            while (true) {
                way.push_back(lanes[point].position + first.OffsetOf(cell));
                const std::vector<int>& next = lanes[lanes.BranchingLane(point)].followers;
                if (lanes.IsTurn(point) || way.size() > lanes.Points().size()) return way;
                if (next.empty()) break;
                heading = lanes.Heading(lanes.BranchingLane(point));
                point = lanes.IsTurn(next.back()) ? next.back() : next.front();
            }
            const Vec3 end = lanes[point].position;
            if (std::abs(end.x) > std::abs(end.z))
                cell.column += end.x > 0 ? 1 : -1;
            else
                cell.row += end.z > 0 ? -1 : 1;
            const auto neighbour = cells.find(cell.Name());
            if (neighbour == cells.end()) return way;
            point = neighbour->second.Ahead(way.back() + heading * OverBorder + cell.OffsetOf(first), heading);
        }
    }

    std::map<std::string, Lanes> cells;
    std::vector<TurningPlace> turns;
};

TEST(Turning, WhoHasMissedHisTurnNeedNotGoFarToTurnRound) {
    Engine engine;
    Service<Assets>().MountDeliveredGroups();
    const Land land;
    std::multimap<int, std::string, std::greater<>> detours;
    for (const CellRow& row : TheMap().cells) {
        if (row.region.empty()) continue;
        for (const auto& [point, position] : land.AfterJunctions(row.cell))
            detours.emplace(Detour(land.MetresToTurn(row.cell, point)),
                            Concat("cell ", row.cell.Name(), " from ", int(position.x), ", ", int(position.z)));
    }
    // In towns and on the steepest climbs there is no room for more lay-bys.
    const struct {
        int kilometres;
        size_t most;
    } bounds[] = {{100, 9}, {30, 149}};
    for (const auto& [kilometres, most] : bounds) {
        std::string all;
        size_t count = 0;
        for (const auto& [detour, where] : detours) {
            if (detour <= kilometres) break;
            count++;
            all += Concat('\n', detour, " km: ", where);
        }
        EXPECT_LE(count, most) << "roads on which a missed turn costs more than " << kilometres << " km:" << all;
    }
}

}  // namespace
}  // namespace content::world
