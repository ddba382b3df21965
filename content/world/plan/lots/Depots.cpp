// The depot with the company's garage, where every player begins, and the police station.
#include "content/world/plan/lots/LotLayouts.h"

namespace content::world {
namespace {

// Slate paints the halls and the barn alike. Orange is the depot's accent, set so that the Dresser
// doesn't draw one.
constexpr uint32_t Slate = 0x56646C, Orange = 0xE2571E;

// From the garage's doors to the street: an avenue between two lawns. Newcomers turn into it from the right, in their
// first bends of all, so the lawn there keeps its corner out of their way.
void AddWayOut(LotLayout& depot) {
    // The flagstones added next fill the gap between these beds exactly, from -65 to -35.5, so a
    // bed's inner edge and the floor have to move together.
    Append(depot.beds, {{{-84, 29}, {-65, 46.5f}}, {{-35.5f, 37}, {-29, 46.5f}}});
    Append(depot.floors,
           {{FloorKind::Concrete, {{-77, -12}, {-28, 6}}}, {FloorKind::Flags, {{-65, 38}, {-35.5f, 46.5f}}, 0x7C7268}});
    Append(depot.plantings, {{Habit::Slim, {{-68.5f, 37.5f}, 0, 2, {0, 5.5f}}},
                             {Habit::Slim, {{-32, 40}, 0, 2, {0, 4}}},
                             {Habit::Tree, {{-81, 34}}},
                             {Habit::Bush, {{-77, 31}, 0, 2, {3, 0.5f}}},
                             {Habit::Bush, {{-30.2f, 40}, 0, 2, {0, 3}}}});
    // The two lanterns make one row with a slanting step: from (-66, 30) it leads to (-29.6,
    // 37.7), because the right lawn begins 8 m nearer the street than the left.
    Append(depot.dressing, {{"poppies", {{-66.3f, 33}, 90, 4, {0, 3.2f}}},
                            {"poppies", {{-34.3f, 39}, 90, 2, {0, 3.2f}}},
                            {"marigolds", {{-31.6f, 38}}},
                            {"flag", {{-34.4f, 45.2f}, 90, 3, {2.2f, 0}}},
                            {"bench", {{-72.5f, 30.2f}, 180}},
                            {"lantern", {{-66, 30}, 0, 2, {36.4f, 7.7f}}}});
    depot.AddNameBoard({-76.5f, 45}, 0, "RIGWAY DEPOT");
    // The drain lies just beyond the edge of the garage's concrete, which ends at 6.
    Append(depot.stripes,
           {{StripeKind::Solid, {-64, 37}, {-55.5f, 37}}, {StripeKind::Drain, {-76, 6.3f}, {-29, 6.3f}}});
    depot.arrows.push_back({{-55, 34}});
    depot.lettering.push_back({"GOOD JOURNEY", {{-55, 41}}, 1.3f});
    // The outer tracks start 9 m to either side of the garage's middle at -55 and close in to
    // within 1 m of it before the street.
    Append(depot.tyreMarks,
           {{{-55, -12}, {-55, 46}}, {{-64, -12}, {-64, 6}, {-56, 24}, {-56, 46}}, {{-46, -12}, {-46, 6}, {-54, 24}}});
}

// Seven cars stand one beyond the other from 9 to 25.8, which keeps the last one short of the lawn
// that AddWayOut begins at 29.
void AddStaffCorner(LotLayout& depot) {
    depot.AddCarPark({{-81.3f, 9}, -90, 7, {0, 2.8f}});
    Append(depot.dressing, {{"tyres", {{-81, -3}, 90, 2, {0, -2.6f}}},
                            {"skip", {{-81.5f, -12}}},
                            {"barrels", {{-82, -18}}},
                            {"floodlight", {{-83, 4}, 90}}});
}

// Behind the starts: the docks at which the company's trailers wait, and its own pump.
void AddDocks(LotLayout& depot) {
    // The hall, its lettering and the middle one of the five trailers share the 6 as their place
    // across. The pallets start at -7.5 with the trailers' step of 9, so they fall midway between
    // two trailers.
    Append(depot.floors, {{FloorKind::Concrete, {{-22, -36}, {62, -20}}}});
    Append(depot.dressing, {{"flat dock hall", {{6, -36}}, 1, Slate},
                            {"machine barn", {{48, -30.5f}}, 1, Slate},
                            {"parked trailer", {{-12, -23.2f}, 0, 5, {9, 0}}, 0.7f},
                            {"pallets", {{-7.5f, -33}, 0, 4, {9, 0}}, 0.6f},
                            {"forklift", {{30, -26}, 60}},
                            {"fuel tank", {{66, -41}, 0, 2, {3.6f, 0}}},
                            {"container stack", {{78, -39}, 0, 2, {2.8f, 0}}},
                            {"cones", {{66, -30}, 20}},
                            {"floodlight", {{-24, -21}, 0, 3, {43, 0}}}});
    depot.lettering.push_back({"RIGWAY  HAULAGE", {{6, -35.9f}}, 1.1f, 7.75f});
    // The first walkway passes in front of the docks, and the second starts 1 m from it and leads
    // up beside the garage's concrete.
    Append(depot.stripes,
           {{StripeKind::Walkway, {-28, -18.5f}, {81, -18.5f}}, {StripeKind::Walkway, {-27, -17.5f}, {-27, 6}}});
}

// The beds leave 14 to 38 open, 12 m to each side of the second drive at 26. The bushes take the
// trees' step of 10 but start 5 m on, so each stands between two trees.
void AddGreenBorder(LotLayout& depot) {
    Append(depot.beds, {{{-27, 43}, {14, 46.5f}}, {{38, 43}, {84, 46.5f}}, {{81.5f, -16}, {84, 41}}});
    Append(depot.plantings, {{Habit::Tree, {{-22, 44.8f}, 0, 4, {10, 0}}},
                             {Habit::Tree, {{50, 44.8f}, 0, 4, {10, 0}}},
                             {Habit::Bush, {{-17, 44.8f}, 0, 3, {10, 0}}},
                             {Habit::Bush, {{55, 44.8f}, 0, 3, {10, 0}}},
                             {Habit::Slim, {{82.8f, -12}, 0, 7, {0, 8}}}});
    Append(depot.dressing, {{"floodlight", {{-26, 45}, 180, 2, {67, 0}}}});
}

// Along the street, where the player looks when he sets out. The gate and the skyline stay in view.
void AddParkedGoods(LotLayout& depot) {
    // An ordinary trailer comes up in 3 draws of 5, a tanker or a timber trailer in 1 of 5 each.
    constexpr std::string_view Trailers = "parked trailer|parked trailer|parked trailer|parked tanker|timber trailer";
    // Both rows of trailers begin nearest the gate and step away from it: 12 and -4.2 on one side,
    // 51.4 and 67 on the other. They stand at 41.3, ahead of the border's beds, which begin at 43.
    Append(depot.dressing, {{Trailers, {{12, 41.3f}, 90, 2, {-16.2f, 0}}, 0.9f},
                            {Trailers, {{51.4f, 41.3f}, 90, 2, {15.6f, 0}}, 0.9f},
                            {"container|container stack", {{75, 41.3f}, 90}},
                            {"pallets|barrels|pallets", {{-25, 41.2f}, 90, 2, {3.4f, 0}}, 0.8f},
                            {"lamp", {{-10, 43.6f}, 180, 2, {17, 0}}},
                            {"lamp", {{47, 43.6f}, 180, 2, {20, 0}}}});
}

}  // namespace

// Nine starts: a truck couples by backing straight. Start 0 is the garage's own and the first job's, start 1 receives
// towed trucks.
LotLayout DepotLayout(const Place& place) {
    // The row runs from -22 to 74 and serves trucks and trailers alike, while the first job takes
    // its start from it by At(0). The characters, the bays and the numbers repeat the step of 12
    // by hand, so a change here has to be made there too.
    const Row starts{{-22, 18}, 0, 9, {12, 0}};
    // The first drive, at -55, serves the garage and the second, at 26, the starts. The arrows at
    // 36 point to the second from both sides, and the dashes at 31 leave 12 to 40 open for the
    // turn.
    LotLayout depot{.accent = Orange,
                    .drives = {-55, 26},
                    .points = {{"garagePoint", {{-55, -12}}},
                               {"truckSpawnPointList", starts},
                               {"characterSpawnPointList", {{-27, 18}, 0, 9, {12, 0}}},
                               {"trailerSpawnPointList", starts},
                               {"tutorialTruckSpawnPointList", {starts.At(0)}}},
                    .floors = {{FloorKind::Concrete, {{-25.5f, 10}, {78, 21}}, 0x77766F}},
                    .bays = {{{{-22, 21}, 0, 9, {12, 0}}, {5, 34}}},
                    .stripes = {{StripeKind::Dashed, {-26, 31}, {12, 31}}, {StripeKind::Dashed, {40, 31}, {78, 31}}},
                    .arrows = {{{-12, 36}, 90, 2, {16, 0}}, {{66, 36}, -90, 2, {-16, 0}}, {{26, 38}}},
                    .lettering = {{"#", {{-22, 23.5f}, 0, 9, {12, 0}}, 2}},
                    .tyreMarks = {{{-10, 0}, {-10, 33}, {25, 33}, {25, 46}},
                                  {{14, 0}, {14, 26}, {26, 36}, {26, 46}},
                                  {{62, 0}, {62, 34}, {28, 34}, {28, 46}}}};
    // Each step only appends, so the floors, bays and marks set above stay in the layout.
    // BuildAsIn follows once all five have run.
    for (auto add : {AddWayOut, AddStaffCorner, AddDocks, AddGreenBorder, AddParkedGoods}) add(depot);
    depot.BuildAsIn(place);
    return depot;
}

// It takes no place, so every station has the same plan. The area, the lettering and the drive
// share -12 and have to move together. The parked cars keep the bays' step of 3.4, which is also a
// bay's width, so the bays touch; each car is there in 8 cases of 10.
LotLayout PoliceLayout() {
    return {.accent = 0x1D4F9C,
            .fence = "panel fence",
            .streetFence = "bar fence",
            .drives = {-12},
            .points = {{"policeDepartmentAreaList", {{-12, 2}}}},
            .dressing = {{"police station", {{4, -9}}},
                         {"police car", {{14, 3}, 0, 3, {3.4f, 0}}, 0.8f},
                         {"police car", {{-22, -14}}},
                         {"flag", {{4, 19}, 90, 2, {3, 0}}},
                         {"bench", {{-4, -7.5f}}},
                         {"planter", {{11, -7.5f}, 0, 2, {3.5f, 0}}},
                         {"cones", {{-23, 8}, 90}},
                         {"floodlight", {{25, -4}, -90}}},
            .beds = {{{1, 16}, {26.5f, 21.5f}}},
            .plantings = {{Habit::Tree, {{14, 19}, 0, 2, {9, 0}}}, {Habit::Bush, {{10, 18}, 0, 2, {8.5f, 0}}}},
            .floors = {{FloorKind::Flags, {{-10, -16}, {18, -4}}, 0x8A8478}},
            .bays = {{{{14, 5.7f}, 0, 3, {3.4f, 0}}, {3.4f, 5.4f}, 0xD6D4CA}},
            .lettering = {{"POLICE", {{-12, 12}, 180}, 1.5f}}};
}

}  // namespace content::world
