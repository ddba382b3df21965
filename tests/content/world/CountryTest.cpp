#include <gtest/gtest.h>

#include <set>

#include "content/world/models/Prop.h"
#include "content/world/plan/country/Ground.h"
#include "content/world/plan/country/SightKinds.h"
#include "engine/object/Jobs.h"

namespace content::world {
namespace {

/// The share of the open road from which a sight lies less than half the longest gap away along it.
float ShareWithSights(Cell cell) {
    constexpr float LongestGap = 270, Sideways = 260;
    cell.roads.OpenMouths();
    cell.things.clear();
    PlaceSights(cell);
    int open = 0, served = 0;
    for (const Way& way : cell.roads.ways) {
        for (int i = 0; i < way.Count() && way.kind <= WayKind::Special; i += 10) {
            const Sample& road = way.samples[i];
            if (road.town || road.tunnel || road.bridge || Outwards(OnMap(road.position)) > HalfCell) continue;
            const Plot view{OnMap(road.position), {Sideways, LongestGap / 2}, road.ahead};
            open++;
            served += std::ranges::any_of(cell.things,
                                          [&](const Thing& thing) { return view.Away(OnMap(thing.position)) == 0; });
        }
    }
    for (const Thing& thing : cell.things)
        EXPECT_FALSE(cell.roads.Nearest(OnMap(thing.position), 3) && thing.model != "balloon") << thing.model;
    return float(served) / float(open);
}

// The rest lies just outside towns and at the ends of ways.
TEST(Country, HasSomethingToSeeAllAlongItsRoadsAndNothingOnThem) {
    engine::ParallelFor(int(TheMap().cells.size()), [](int index) {
        const CellRow& row = TheMap().cells[index];
        if (!row.region.empty())
            EXPECT_GT(ShareWithSights(PlanRoadsAndLots(TheMap(), row.cell)), 0.93f) << row.cell.Name();
    });
}

TEST(Country, NamesOnlyModelsThatExistOnce) {
    std::set<std::string> names;
    for (const PropRecipe& recipe : AllProps()) EXPECT_TRUE(names.insert(recipe.name).second) << recipe.name;
    for (const SightKind& kind : SightKinds())
        EXPECT_TRUE(names.contains(std::string(kind.model)) || names.contains(std::string(kind.model) + " 0"))
            << kind.model;
}

TEST(Country, LooksTheSameFromBothSidesOfAnEdge) {
    for (const CellIndex west : {CellIndex{2, 4}, CellIndex{3, 4}, CellIndex{4, 5}, CellIndex{4, 7}, CellIndex{5, 4}}) {
        const Cell here = PlanRoadsAndLots(TheMap(), west),
                   there = PlanRoadsAndLots(TheMap(), {west.row, west.column + 1});
        for (float z = -6900; z < 6900; z += 47) {
            const Vec2 point(HalfCell, z), same(-HalfCell, z);
            ASSERT_NEAR(GroundHeight(here, point), GroundHeight(there, same), 0.3f) << west.Name() << " at " << z;
        }
    }
}

// Calls `check` for each point round a special road's middle where its own ground is seen.
void WalkRound(const char* road, bool (*isItsGround)(Vec3 colour),
               const std::function<void(const GroundCover&)>& check) {
    constexpr float Around = 1200;
    const Place& place = *TheMap().FindPlace(road);
    const Cell cell = PlanCell(TheMap(), place.cell);
    int seen = 0;
    for (float x : Steps(-Around, Around, 40)) {
        for (float z : Steps(-Around, Around, 40)) {
            const Vec2 point = OnMap(place.position) + Vec2(x, z);
            const GroundCover cover = CoverAt(cell, AtHeight(point, GroundHeight(cell, point)), Up);
            if (!isItsGround(cover.colour) || cell.NearestLot(point, LotSight) || cell.IsBuiltOn({point, Vec2(4)}, 1))
                continue;
            SCOPED_TRACE(testing::Message() << point.x << " " << point.y);
            check(cover);
            seen++;
        }
    }
    EXPECT_GT(seen, 500);
}

TEST(Country, LetsNothingBloomInTheSnowRoundTheIceRoad) {
    WalkRound(
        "Frozen", [](Vec3 colour) { return colour.z >= 0.3f; },
        [](const GroundCover& cover) { EXPECT_EQ(cover.wild, Wild::Snow); });
}

TEST(Country, GrowsNoCropsInTheAshesOfTheVolcano) {
    WalkRound(
        "Volcano", [](Vec3 colour) { return colour.y < 0.045f; },
        [](const GroundCover& cover) { EXPECT_LE(cover.tilled, 0); });
}

}  // namespace
}  // namespace content::world
