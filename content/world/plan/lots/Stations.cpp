// The six stations of a special road: an apron of 60 m by 40, and behind it the works that the road was built for.
#include "content/world/plan/lots/LotLayouts.h"

namespace content::world {
namespace {

constexpr uint32_t Coal = 0x202022, Ore = 0x8A4E32, Marble = 0xD9D6CE, Sulphur = 0xB8A23A, Snow = 0xD8DEE4;

struct Camp {
    std::string_view road, name;
    uint32_t paving;
    std::string_view stock;
    /// On the strip behind the apron. The second set takes turns with the first along the road.
    std::array<std::vector<LotLayout::Dressing>, 2> works;
};

const Camp Camps[] = {{"Mountain",
                       "FORESTRY",
                       0x6E675C,
                       "trunks|timber",
                       {{{{"lodge", {{-24, -17}}},
                          {"trunks", {{-6, -23}, 90, 2, {0, 3.6f}}},
                          {"loader", {{10, -21}, -70}},
                          {"radio mast", {{29, -22}}}},
                         {{"open barn", {{-18, -16.5f}}, 1, 0x6A4628},
                          {"timber", {{-24.6f, -21}, 90, 2, {13.2f, 0}}},
                          {"lodge", {{8, -17}}},
                          {"snow crawler", {{22, -21}, -30}}}}}},
                      {"Marble",
                       "MARBLE QUARRY",
                       0xA8A398,
                       "marble slabs",
                       {{{{"derrick", {{-28, -21}}},
                          {"marble blocks", {{-14, -22}, 0, 2, {13, 0}}},
                          {"loader", {{14, -21}, -80}},
                          {"site huts", {{27, -20}}, 1, 0xC9A032}},
                         {{"stockpile", {{-19, -20}}, 1, Marble},
                          {"dumper", {{2, -21}, 80}, 1, Marble},
                          {"marble blocks", {{15, -22}}},
                          {"derrick", {{30, -22}, 180}}}}}},
                      {"CoalMine",
                       "COLLIERY",
                       0x3A3938,
                       "pipes|container",
                       {{{{"stockpile", {{-19, -20}}, 1, Coal},
                          {"hopper", {{0, -22}, 0, 2, {6.5f, 0}}, 1, 0x6A4A3A},
                          {"loader", {{16, -21}, -80}},
                          {"site huts", {{28, -20}}, 1, 0x3A5A78}},
                         {{"mixing plant", {{-16, -22}}, 1, 0x5A5450},
                          {"mound", {{7, -21}}, 1, Coal},
                          {"dumper", {{20, -21}, 80}, 1, Coal},
                          {"works chimney", {{30, -22}}}}}}},
                      {"Mine",
                       "COPPER MINE",
                       0x96704C,
                       "pipes|tank containers",
                       {{{{"stockpile", {{-19, -20}}, 1, Ore},
                          {"dumper", {{2, -21}, 75, 2, {11, 0}}, 1, Ore},
                          {"site huts", {{27, -20}}, 1, 0xC9C6BE}},
                         {{"mixing plant", {{-16, -22}}, 1, 0x9A7A5A},
                          {"mound", {{7, -21}}, 1, Ore},
                          {"loader", {{19, -21}, -80}},
                          {"radio mast", {{29, -22}}}}}}},
                      {"Frozen",
                       "ICE CAMP",
                       0x9AA6AE,
                       "container|tank containers",
                       {{{{"site huts", {{-27, -20}, 0, 2, {11, 0}}, 1, 0xD8501C},
                          {"observatory", {{-3, -21}}, 1, 0xD8501C},
                          {"snow crawler", {{8, -20}, 20}},
                          {"fuel tank", {{17, -21}, 0, 2, {3.4f, 0}}},
                          {"radio mast", {{29, -22}}}},
                         {{"mound", {{-27, -21}}, 1, Snow},
                          {"radio mast", {{-17, -22}}},
                          {"site huts", {{-6, -20}, 0, 2, {11, 0}}, 1, 0xB8281C},
                          {"snow crawler", {{18, -20}, -20, 2, {6, 0}}}}}}},
                      {"Volcano",
                       "SURVEY POST",
                       0x45403E,
                       "pipes|container",
                       {{{{"observatory", {{-27, -21}}, 1, 0xC9C6BE},
                          {"site huts", {{-14, -20}}, 1, 0xC9A032},
                          {"pipe rack", {{8, -23}, 90}},
                          {"radio mast", {{29, -22}}}},
                         {{"stockpile", {{-19, -20}}, 1, Sulphur},
                          {"derrick", {{0, -22}}},
                          {"dumper", {{14, -21}, 80}, 1, Sulphur},
                          {"observatory", {{28, -21}}, 1, 0xC9C6BE}}}}}};

const Camp& CampOf(const Place& road) { return *std::ranges::find(Camps, road.id, &Camp::road); }

}  // namespace

void LotLayout::PaveForGoods(const Place& road, const Row& goods) {
    paving = CampOf(road).paving;
    dressing.push_back({CampOf(road).stock, goods});
}

// Each station leaves its medium and hard bay less room than the one before.
LotLayout StationLayout(const Place& road, int number) {
    const Camp& camp = CampOf(road);
    const float squeeze = float(number) / 5;
    const Row start{{2, 18}, 90};
    LotLayout station{.paving = camp.paving,
                      .drives = {22},
                      .points = {{"truckSpawnPointList", start},
                                 {"characterSpawnPointList", {{2, 22}, 90}},
                                 {"trailerSpawnPointList", start},
                                 {"trailerTriggerDropPointList", {{20, 10}, 180}},
                                 {"trailerDropPointList", {{-17, 12}, 90}}},
                      .dressing = camp.works[size_t(number % 2)],
                      .bays = {{{{-15, 12}, 90}}},
                      .tyreMarks = {{{-28, 12}, {22, 12}, {22, 25}}, {{-28, -10}, {20, -10}, {23, 25}}}};
    station.AddFlankedBay("trailerMediumDropPointList", {-17, 1}, 90, {camp.stock, {}}, glm::mix(4.8f, 3.7f, squeeze),
                          8);
    station.AddWalledBay("trailerHardDropPointList", {-17, -10}, 90, glm::mix(5.6f, 4.3f, squeeze));
    station.AddNameBoard({2, 25.2f}, 0, std::string(camp.name) + "  " + std::to_string(number + 1));
    Append(station.dressing,
           {{"floodlight", {{-33, 17}, 90}}, {"floodlight", {{33, -15}, -50}}, {"barrels", {{-31, 24}}}});
    return station;
}

}  // namespace content::world
