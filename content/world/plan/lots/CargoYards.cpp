// Where jobs end. The bays lie alike in every yard; what stands round them depends on the trade of the place.
#include "content/world/plan/country/Biomes.h"
#include "content/world/plan/lots/LotLayouts.h"

namespace content::world {
namespace {

// These are given as paint to heaps and mounds. A paint of 0 makes the Dresser draw a colour at
// random, so a colour that matters has to be a number other than 0.
constexpr uint32_t Sand = 0xB89A66, Gravel = 0x8A8680, Chips = 0xC09A5C;
// The Dresser splits such a list at each bar and draws a name anew for each thing it places. A
// repeated name raises the odds: here a stack comes up in 2 draws of 4, a single container or a
// tower in 1 of 4.
constexpr std::string_view Containers = "container|container stack|container stack|container tower";

using Dressings = std::vector<LotLayout::Dressing>;

// What one yard differs in from the next. AddDocks takes the hall and its walls, AddCourt the
// stock and the trailers, and the ground colours the earth floors. City yards use the works and
// villages the corner, so a trade needs both lists.
struct Trade {
    std::string_view name, hall;
    uint32_t walls, ground;
    // Both may be lists parted by bars. They go into the layout unsplit, so the pieces of one row
    // can differ.
    std::string_view stock, trailer;
    /// In a city: on the two plots beside the gate, from 22 to 88 to the left and to 66 to the right, ahead of 31.
    Dressings works;
    /// In a village: in the corner to the left of the gate, 24 m by 15.
    Dressings corner;
};

// The first row of containers runs from -79 in eleven steps of 3 to -49, so its middle is -64,
// where the crane stands. Move or lengthen the row and the crane has to follow. The 0.9 is tested
// for each piece, so about ten of the eleven appear.
const Trade Freight{.name = "FREIGHT TERMINAL",
                    .hall = "flat dock hall",
                    .walls = 0xBCC0C0,
                    .ground = 0x7A7973,
                    .stock = Containers,
                    .trailer = "parked trailer",
                    .works = {{"gantry crane", {{-64, 45}, 90}},
                              {Containers, {{-79, 45}, 0, 11, {3, 0}}, 0.9f},
                              {Containers, {{-34, 36}, 90, 7, {0, 3}}, 0.8f},
                              {"parked trailer", {{26, 46}, 180, 8, {5, 0}}, 0.75f},
                              {Containers, {{30, 34}, 90, 3, {13, 0}}},
                              {"forklift", {{26, 40}, 70}}},
                    .corner = {{Containers, {{-42, 25}, 90, 4, {0, 3}}}, {"forklift", {{-32, 31}, 200}}}};

// The mill repeats the number of the walls, so that it matches the dock hall; change the two
// together. The trunks at -50 run from 34 to 50 and stop short of the loader at 55.
const Trade Timber{.name = "TIMBER WORKS",
                   .hall = "gabled dock hall",
                   .walls = 0x8A5A3A,
                   .ground = 0x6E5C44,
                   .stock = "timber",
                   .trailer = "timber trailer",
                   .works = {{"mill", {{-68, 46}, 90}, 1, 0x8A5A3A},
                             {"hopper", {{-63, 57}}, 1, 0x9AA2A6},
                             {"trunks", {{-50, 34}, 90, 5, {0, 4}}},
                             {"trunks", {{-32, 40}, 0, 3, {3.6f, 0}}},
                             {"loader", {{-38, 55}, 110}},
                             {"stockpile", {{38, 53}, 180}, 1, Chips},
                             {"timber", {{25, 37}, 0, 10, {4, 0}}, 0.85f},
                             {"forklift", {{60, 50}, 200}}},
                   .corner = {{"trunks", {{-42, 26}, 90, 3, {0, 3.8f}}}, {"loader", {{-31, 30}, 190}}}};

// The tanks stand 22 apart, at -78, -56 and -34, with the pipe racks in front of them at 35.
const Trade Oil{.name = "FUEL TERMINAL",
                .hall = "flat dock hall",
                .walls = 0xA4AEB4,
                .ground = 0x8A8478,
                .stock = "tank containers|tank containers|pipes",
                .trailer = "parked tanker",
                .works = {{"storage tank", {{-78, 49}, 180, 3, {22, 0}}},
                          {"pipe rack", {{-74, 35}, 90, 2, {30, 0}}},
                          {"still", {{34, 53}, 180}},
                          {"works chimney", {{62, 57}}},
                          {"gas sphere", {{54, 44}}},
                          {"pipe rack", {{35, 34}, 90}},
                          {"fuel tank", {{26, 42}, 0, 4, {4, 0}}}},
                .corner = {{"fuel tank", {{-46, 31}, 0, 4, {4, 0}}}, {"barrels", {{-29, 34}}}}};

// The two stacks of timber belong to the open barn at 40: they start at 33.4 and step by 13.2 to
// 46.6, which is 6.6 to either side of its middle. The barn and the mixing plant repeat the colour
// of the walls.
const Trade Building{.name = "BUILDING SUPPLIES",
                     .hall = "gabled dock hall",
                     .walls = 0xB4AC98,
                     .ground = 0x8C8270,
                     .stock = "bricks|bricks|timber|pipes",
                     .trailer = "parked trailer",
                     .works = {{"mixing plant", {{-40, 55}, 180}, 1, 0xB4AC98},
                               {"stockpile", {{-72, 52}}, 1, Gravel},
                               {"mound", {{-80, 38}, 0, 2, {13, 0}}, 1, Sand},
                               {"loader", {{-54, 40}, -100}},
                               {"bricks", {{-34, 34}, 90, 3, {0, 4}}},
                               {"open barn", {{40, 51}, 180}, 1, 0xB4AC98},
                               {"timber", {{33.4f, 55}, 90, 2, {13.2f, 0}}},
                               {"bricks|bricks|pipes", {{25, 37}, 0, 10, {4, 0}}, 0.85f},
                               {"forklift", {{58, 48}, 250}}},
                     .corner = {{"mound", {{-43, 30}}, 1, Sand}, {"hopper", {{-33, 33}}, 1, 0xC9C6BE}}};

// The open barn holds bales, spaced as the timber is in the building yard. No entry here has a
// chance below 1 written out, unlike the rows of the other trades' works that leave gaps.
const Trade Farming{.name = "FARMERS' CO-OP",
                    .hall = "barrel dock hall",
                    .walls = 0x6E8468,
                    .ground = 0x80745A,
                    .stock = "bales",
                    .trailer = "parked trailer",
                    .works = {{"grain silos", {{-42, 53}, 180}, 1, 0xC9C6BE},
                              {"machine barn", {{-72, 46}, 90}, 1, 0x8A3A2A},
                              {"tractor", {{-64, 37}, 150, 3, {5, 0}}},
                              {"pallets", {{-38, 35}, 0, 4, {3.6f, 0}}},
                              {"open barn", {{40, 51}, 180}, 1, 0x8A3A2A},
                              {"bales", {{33.4f, 55}, 90, 2, {13.2f, 0}}},
                              {"bales", {{26, 37}, 0, 4, {4, 0}}},
                              {"hopper", {{50, 36}, 0, 2, {7, 0}}, 1, 0xB4BABE}},
                    .corner = {{"hopper", {{-45, 32}, 0, 2, {6.4f, 0}}, 1, 0xB4BABE}, {"tractor", {{-31, 31}, 150}}}};

// The eight heaps under the crane run from 29 to 57, so their middle is the crane's 43. Each draws
// coils or pipes for itself.
const Trade Machinery{.name = "MACHINE WORKS",
                      .hall = "sawtooth dock hall",
                      .walls = 0x96604A,
                      .ground = 0x6E6C68,
                      .stock = "coils|pipes|container",
                      .trailer = "parked trailer",
                      .works = {{"factory", {{-62, 38}, 180}, 1, 0x96604A},
                                {"works chimney", {{-85, 56}}},
                                {"hopper", {{-39, 56}}, 1, 0x7C8890},
                                {"coils", {{-38, 40}, 0, 4, {4, 0}}},
                                {"gantry crane", {{43, 45}, 90}},
                                {"coils|pipes", {{29, 45}, 0, 8, {4, 0}}, 0.9f},
                                {"skip", {{30, 33}, 90, 3, {6, 0}}}},
                      .corner = {{"coils|pipes", {{-42, 26}, 90, 3, {0, 4}}}, {"skip", {{-32, 33}}}}};

// Ports handle freight or oil; elsewhere the country decides. Neighbours in the table take turns.
const Trade& TradeOf(const Place& place) {
    // The biome is that of the place's own cell on the map, not of the plot on which the yard
    // lies.
    const Biome& biome = BiomeNamed(TheMap().Cell(place.cell).biome);
    using Trades = std::vector<const Trade*>;
    // The tests go from top to bottom, so a port in a desert still gets the port's list. A trade
    // listed twice comes up twice as often: in wooded country timber has 2 turns of 5. The lists
    // hold pointers, so no trade is copied.
    const Trades trades = place.port            ? Trades{&Freight, &Freight, &Oil}
                          : biome.IsDesert()    ? Trades{&Oil, &Building, &Freight, &Oil}
                          : biome.woods > 0.38f ? Trades{&Timber, &Machinery, &Freight, &Timber, &Building}
                                                : Trades{&Farming, &Machinery, &Freight, &Building, &Farming};
    // The remainder keeps the index inside the list, whatever its length: place number 7 in open
    // country gives 7 % 5 = 2, which is freight. The reference points to a constant of this file
    // and stays valid after the list is gone.
    return *trades[size_t(place.number) % trades.size()];
}

// Nine easy bays, each at a dock; other firms' trailers stand at the docks between them.
void AddDocks(LotLayout& yard, const Trade& trade) {
    // The bays stand at multiples of 18, from -72 to 72. The three halls, 54 apart, have three
    // bays each, and what stands between the bays sits at odd multiples of 9. A change of the
    // spacing has to be carried through all the rows below.
    const Row bays{{-72, -38}, 0, 9, {18, 0}};
    yard.points.push_back({"trailerDropPointList", bays});
    // The marked bay lies 2 m ahead of the drop point. The bays of the court and the village keep
    // the same distance in the direction they face.
    yard.bays.push_back({{{-72, -36}, 0, 9, {18, 0}}});
    yard.floors.push_back({FloorKind::Concrete, {{-84, -52}, {84, -32}}});
    // The trailers at -63, -9 and 45 are each midway between two bays, 9 m from either, so none
    // blocks a dock that a job may use. Each is there in 7 cases of 10.
    Append(yard.dressing, {{trade.hall, {{-54, -52}, 0, 3, {54, 0}}, 1, trade.walls},
                           {trade.trailer, {{-63, -39.2f}, 0, 3, {54, 0}}, 0.7f},
                           {"pallets", {{-45, -49}, 0, 3, {54, 0}}},
                           {"forklift", {{-45, -44}, 170, 2, {54, 0}}},
                           {"skip", {{-27, -49}, 0, 2, {54, 0}}},
                           {"barrels", {{-85, -50}, 0, 2, {170, 0}}},
                           {"floodlight", {{-27, -45}, 0, 2, {54, 0}}}});
    // Both rows of signs repeat the place and step of the bays, one on the ground before them and
    // one at the hall. The name is made a std::string first, as a literal can't be joined to a
    // string_view with a plus.
    Append(yard.lettering, {{"#", {{-72, -33.8f}, 180, 9, {18, 0}}, 2.2f},
                            {"#", {{-72, -51.4f}, 0, 9, {18, 0}}, 0.62f, 5.4f},
                            {"@  " + std::string(trade.name), {{0, -51.9f}}, 1.2f, 7.75f, 48}});
    // The dashes stop at 14 to either side of the middle, which leaves the way from the gate to
    // the docks open.
    Append(yard.stripes, {{StripeKind::Drain, {-84, -31.7f}, {84, -31.7f}},
                          {StripeKind::Dashed, {-70, -14}, {-14, -14}},
                          {StripeKind::Dashed, {14, -14}, {62, -14}}});
    // Each track leaves a bay and bends towards the gate, to -2 from the left half and to 3 from
    // the right. From bay 18 it runs to (18, -17), then (3, -15) and out to (3, 61).
    for (float a : {-72.f, -36.f, 18.f, 54.f})
        yard.tyreMarks.push_back({{a, -50}, {a, -17}, {a < 0 ? -2.f : 3.f, -15}, {a < 0 ? -2.f : 3.f, 61}});
}

// An avenue between the two plots of the works.
void AddGate(LotLayout& yard, const Trade& trade) {
    // The beds leave 26 m between them for the avenue. The left one ends at 50 to make room for
    // the gatehouse at 56.
    Append(yard.beds, {{{-20, 28}, {-13, 50}}, {{13, 33}, {20, 61.5f}}});
    // The trees and bushes have to stay inside the beds above. The right row starts later, at
    // 39.5, since a floodlight stands at 35 in the same bed.
    Append(yard.plantings, {{Habit::Tree, {{-16.5f, 32}, 0, 3, {0, 7.5f}}},
                            {Habit::Tree, {{16.5f, 39.5f}, 0, 2, {0, 7.5f}}},
                            {Habit::Bush, {{-14.5f, 36}, 0, 2, {0, 7.5f}}},
                            {Habit::Bush, {{14.5f, 43}, 0, 2, {0, 8}}}});
    // These are the plots on which the works of each trade are laid out. The right one ends at 67,
    // short of the car park.
    Append(yard.floors, {{FloorKind::Earth, {{-89, 30}, {-21, 61.5f}}, trade.ground},
                         {FloorKind::Earth, {{21, 29}, {67, 61.5f}}, trade.ground}});
    Append(yard.dressing, {{"gatehouse", {{-15, 56}, 90}},
                           {"office", {{78, 51}, 180}},
                           {"floodlight", {{16.5f, 35}, 200}},
                           {"floodlight", {{-87, -6}, 90}}});
    yard.AddNameBoard({16.5f, 56}, -70, trade.name);
    // Six places from 71 to 85 have their middle at 78, in line with the office.
    yard.AddCarPark({{71, 43}, 0, 6, {2.8f, 0}});
    // The solid line parts those driving in, on the negative side, from those driving out. The
    // zebra starts 1 m from the walkway, so that the two join.
    Append(yard.stripes, {{StripeKind::Solid, {0, 58}, {0, 30}},
                          {StripeKind::Walkway, {-11.8f, 58}, {-11.8f, 26}},
                          {StripeKind::Zebra, {-10.8f, 52}, {12.5f, 52}}});
    // Two arrows lead in at -5 and one leads out at 5. In the yard the lanes run opposite ways at
    // -8 and -20, 6 m to either side of the dashed line at -14.
    Append(yard.arrows,
           {{{-5, 44}, 180, 2, {0, -14}}, {{5, 44}}, {{-24, -8}, -90, 2, {-24, 0}}, {{24, -20}, 90, 2, {24, 0}}});
    yard.lettering.push_back({"SLOW", {{-5, 37}, 180}, 1.7f});
}

// The first job's bay is driven into forwards; the medium one lies across, the hard one in a corner.
void AddCourt(LotLayout& yard, const Trade& trade) {
    // Facing 90 puts the bay in line with the arrow at (17, 12), and the first tyre track runs
    // straight through it and on to 62.
    yard.points.push_back({"tutorialDropPointList", {{40, 12}, 90}});
    yard.bays.push_back({{{42, 12}, 90}});
    yard.AddFlankedBay("trailerMediumDropPointList", {-74, 18}, 90, {trade.trailer, {}}, 4.4f, 0);
    yard.AddWalledBay("trailerHardDropPointList", {78, 22}, 180, 4.7f);
    Append(yard.floors, {{FloorKind::Concrete, {{22, 7}, {48, 17}}},
                         {FloorKind::Concrete, {{-89, 6}, {-70, 29}}},
                         {FloorKind::Concrete, {{68, 18}, {89, 38}}},
                         {FloorKind::Earth, {{-45, 3}, {-17, 21}}, trade.ground}});
    // The extra trailer at 9.2 is two steps of 4.4 from the medium bay at 18. The stock at 72 and
    // 84.4 stands to both sides of the hard bay at 78, so these figures depend on the bays above.
    Append(yard.dressing, {{trade.stock, {{-38, 5.5f}, 90, 4, {0, 4}}},
                           {trade.stock, {{-24.5f, 9.5f}, 90, 3, {0, 4}}, 0.8f},
                           {"floodlight", {{-20, 5}, 120}},
                           {trade.trailer, {{-74, 9.2f}, 90}, 0.6f},
                           {trade.stock, {{-87, -16}, 0, 2, {0, -13}}},
                           {trade.stock, {{72, 29}, 0, 2, {12.4f, 0}}},
                           {trade.stock, {{87, 12}, 0, 4, {0, -13}}},
                           {trade.stock, {{79, -6}, 90}},
                           {"cones", {{71, -6}, 90}},
                           {"pallets", {{38, 23}, 0, 3, {3.6f, 0}}},
                           {"forklift", {{51, 23}, -110}},
                           {"floodlight", {{65, 27}, 200}}});
    // The hatching runs along the front of the stock on the earth floor and of the pallets and
    // forklift at 23.
    Append(yard.stripes,
           {{StripeKind::Hatched, {-45, 1.5f}, {-17, 1.5f}}, {StripeKind::Hatched, {30, 19.5f}, {56, 19.5f}}});
    yard.arrows.push_back({{17, 12}, 90});
    Append(yard.tyreMarks, {{{-4, 61}, {-4, 12}, {62, 12}, {62, -12}, {20, -12}},
                            {{-86, 18}, {-56, 18}, {-56, -10}, {-20, -10}},
                            {{78, 34}, {78, 4}, {52, 0}}});
}

}  // namespace

// The trade's works are copied in first, as the base to which the three steps append; the shared
// trade stays as it is. BuildAsIn comes last, when the layout is complete.
LotLayout CargoYardLayout(const Place& place) {
    const Trade& trade = TradeOf(place);
    LotLayout yard{.drives = {0},
                   .points = {{"cargoEnter", {{0, 62}, 180}}, {"trailerTriggerDropPointList", {{0, 5}, 180}}},
                   .dressing = trade.works};
    // The three must keep the same signature, or the braced list has no single type to deduce.
    for (auto add : {AddDocks, AddGate, AddCourt}) add(yard, trade);
    yard.BuildAsIn(place);
    return yard;
}

// The small yard is written out whole, with one easy bay in place of nine, and isn't passed
// through BuildAsIn. The fields named below have to stand in the order in which LotLayout declares
// them.
LotLayout VillageYardLayout(const Place& place) {
    const Trade& trade = TradeOf(place);
    // Trucks and trailers share these two starts, at -12 and 12. The characters' row repeats the
    // step of 24 but begins 5 m further left, so each stands beside his truck.
    const Row starts{{-12, 10}, 0, 2, {24, 0}};
    LotLayout yard{.paving = 0x625F5A,
                   .fence = "rail fence",
                   .streetFence = "rail fence",
                   .drives = {0},
                   .points = {{"cargoEnter", {{0, 37}, 180}},
                              {"truckSpawnPointList", starts},
                              {"characterSpawnPointList", {{-17, 10}, 0, 2, {24, 0}}},
                              {"trailerSpawnPointList", starts},
                              {"trailerTriggerDropPointList", {{0, 20}, 180}},
                              {"trailerDropPointList", {{-27, -13}}},
                              {"tutorialDropPointList", {{0, -4}, 180}}},
                   .dressing = {{trade.hall, {{-9, -27}}, 1, trade.walls},
                                {trade.stock, {{-47, -29}, 0, 4, {0, 13}}},
                                {trade.stock, {{-43, -29}, 0, 2, {0, 13}}},
                                {"pallets", {{-34, -24.5f}}},
                                {"forklift", {{-35, -19}, 20}},
                                {"skip", {{21, -33}}},
                                {trade.stock, {{34, -34}, 90}},
                                {trade.stock, {{42, 16}, 90}},
                                {"lodge", {{36, 28}, 180}},
                                {"car|estate car|van", {{27, 31}, 180}},
                                {"floodlight", {{-22, 35}, 180}},
                                {"floodlight", {{21, -28}}}},
                   .beds = {{{13, 32}, {24, 36.5f}}, {{-26, 32}, {-13, 36.5f}}},
                   .plantings = {{Habit::Tree, {{-16, 34.3f}}}, {Habit::Bush, {{-24, 34}, 0, 2, {4.5f, 0}}}},
                   .floors = {{FloorKind::Concrete, {{-37, -27}, {19, -10}}},
                              {FloorKind::Earth, {{-49.5f, 22}, {-27, 37}}, trade.ground},
                              {FloorKind::Earth, {{-49.5f, -37}, {-40, 20}}, trade.ground}},
                   .bays = {{{{-27, -11}}}, {{{0, -6}, 180}}},
                   .stripes = {{StripeKind::Drain, {-37, -9.7f}, {19, -9.7f}}},
                   .arrows = {{{-4, 29}, 180}, {{4, 29}}},
                   .lettering = {{"@  " + std::string(trade.name), {{-9, -26.9f}}, 1.1f, 7.75f, 48}},
                   .tyreMarks = {{{-27, -25}, {-27, 8}, {-2, 18}, {-2, 36}}, {{28, -25}, {28, 8}, {2, 18}, {2, 36}}}};
    // The corner's list differs in length from trade to trade, so it is appended once the fixed
    // part exists. It has to fit the earth floor from -49.5 to -27.
    Append(yard.dressing, trade.corner);
    // The medium bay at 28 and the hard one at 42 are 14 m apart, both clear of the hall's
    // concrete, which ends at 19. The second tyre track runs through the medium bay.
    yard.AddFlankedBay("trailerMediumDropPointList", {28, -13}, 0, {trade.stock, {}}, 4.4f, 6);
    yard.AddWalledBay("trailerHardDropPointList", {42, -13}, 0, 4.7f);
    yard.AddNameBoard({18.5f, 34.5f}, 0, trade.name);
    return yard;
}

}  // namespace content::world
