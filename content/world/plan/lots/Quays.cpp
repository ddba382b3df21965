// A harbour: the ferry's berth to the right, a small container terminal to the left. It faces the water, and the street
// arrives at its back.
#include "content/world/plan/lots/LotLayouts.h"

namespace content::world {
namespace {

constexpr std::string_view Containers = "container|container stack|container stack|container tower";

void AddTerminal(LotLayout& quay) {
    const Row start{{-20, -10}, 180};
    Append(quay.points, {{"truckPortSpawnPointList", start},
                         {"characterPortSpawnPointList", {{-15, -10}, 180}},
                         {"trailerPortSpawnPointList", start},
                         {"trailerPortTriggerDropPointList", {{-45, -20}, -90}},
                         {"trailerPortDropPointList", {{-36, 20}, 180, 2, {-14, 0}}}});
    quay.bays.push_back({{{-36, 18}, 180, 2, {-14, 0}}});
    quay.AddFlankedBay("trailerPortMediumDropPointList", {-78, -18}, 90, {"container stack", {}}, 4.4f, 6);
    quay.AddWalledBay("trailerPortHardDropPointList", {-72, 20}, 180, 4.7f);
    Append(quay.dressing, {{"harbour crane", {{-58, 47}, 0, 2, {34, 0}}},
                           {Containers, {{-91, -47}, 0, 17, {3, 0}}, 0.9f},
                           {Containers, {{-91, 28}, 0, 5, {3, 0}}},
                           {Containers, {{-65, 28}, 0, 3, {3, 0}}},
                           {Containers, {{-86, 37.5f}, 90}},
                           {Containers, {{-8, 33}, 0, 8, {3, 0}}, 0.9f},
                           {"coils|pipes|timber", {{-50, 37.5f}, 90, 2, {14, 0}}},
                           {"pallets", {{-34, -51}, 0, 3, {4, 0}}},
                           {"forklift", {{-30, -45}, 30}},
                           {"floodlight", {{-92, 8}, 90}},
                           {"floodlight", {{-38, -52}}}});
    Append(quay.stripes, {{StripeKind::Rail, {-93, 42}, {20, 42}}, {StripeKind::Rail, {-93, 52}, {20, 52}}});
    quay.lettering.push_back({"#", {{-36, 15.5f}, 0, 2, {-14, 0}}, 2});
    Append(quay.afloat, {{"freighter", {{-90, 66}, 90}, 1, 0x1E3448}});
}

// Through the check-in, and past those who wait for a later crossing.
void AddFerryBerth(LotLayout& quay) {
    Append(quay.points, {{"ferryRamp", {{50, 55}}}, {"RoroSpawnPoint", {{50, 0}, 180}}});
    Append(quay.dressing, {{"check-in", {{50, 26}}},
                           {"warehouse", {{70, -44}}, 1, 0xB4B8B8},
                           {"office", {{34, -44}}},
                           {"car|hatchback|estate car|van", {{68, 16}, 0, 5, {0, -6}}, 0.85f},
                           {"car|hatchback|estate car|van", {{72, 16}, 0, 4, {0, -6}}, 0.7f},
                           {"parked rig", {{78, 14}, 0, 3, {5, 0}}, 0.85f},
                           {"parked trailer", {{66.4f, -31.2f}, 0, 3, {7.2f, 0}}, 0.6f},
                           {"cones", {{68, 20.5f}, 0, 2, {4, 0}}},
                           {"site huts", {{80, 40}, 180}, 1, 0x24567A},
                           {"barrels", {{89, 46}}},
                           {"flag", {{24, 46}, 90, 3, {3.5f, 0}}},
                           {"floodlight", {{36, 50}, 180, 2, {28, 0}}}});
    Append(quay.bays, {{{{68, 19}, 0, 2, {4, 0}}, {4, 34}, 0xD6D4CA}, {{{78, 19}, 0, 3, {5, 0}}, {5, 34}, 0xD6D4CA}});
    Append(quay.stripes, {{StripeKind::Solid, {44, -6}, {44, 54}},
                          {StripeKind::Solid, {56, -6}, {56, 54}},
                          {StripeKind::Hatched, {44, 53.5f}, {56, 53.5f}},
                          {StripeKind::Walkway, {38, -42}, {38, -30}}});
    Append(quay.arrows, {{{50, 12}, 0, 2, {0, 28}}, {{22, -22}, 60}, {{-12, -28}, -90}});
    Append(quay.lettering, {{"FERRY", {{50, 4}}, 1.8f}, {"PORT OF @", {{70, -43.9f}}, 1.2f, 7.75f, 40}});
    Append(quay.afloat, {{"tug", {{68, 60}, 90}, 1, 0x8A2420},
                         {"fishing boat", {{78, 68}, 80, 2, {-2, 7}}},
                         {"buoy", {{28, 190}, 0, 2, {0, 90}}, 1, 0xB8181C},
                         {"buoy", {{72, 190}, 0, 2, {0, 90}}, 1, 0x1C8A3C},
                         {"lighthouse", {{86, 150}}}});
}

}  // namespace

LotLayout QuayLayout() {
    LotLayout quay{
        .paving = 0x5C5D5C,
        .points = {{"cargoPortEnter", {{0, -50}}}},
        .dressing = {{"bollard", {{-90, 54}, 0, 12, {11.5f, 0}}}, {"bollard", {{62, 54}, 0, 3, {14, 0}}}},
        .beds = {{{13, -54.5f}, {23, -48}}, {{-8, 8}, {34, 22}}},
        .plantings = {{Habit::Tree, {{-3, 15}, 0, 5, {8, 0}}}, {Habit::Bush, {{1, 10.5f}, 0, 2, {24, 0}}}},
        .floors = {{FloorKind::Concrete, {{-95, 40}, {95, 55}}},
                   {FloorKind::Concrete, {{-94, 14}, {-28, 39}}, 0x77766F},
                   {FloorKind::Flags, {{24, -54}, {46, -38}}, 0x8A8478}},
        .stripes = {{StripeKind::Solid, {-94, 53}, {42, 53}}, {StripeKind::Drain, {-94, 39.7f}, {94, 39.7f}}},
        .tyreMarks = {{{2, -54}, {2, -28}, {50, -12}, {50, 54}},
                      {{-2, -54}, {-2, -24}, {-50, -16}, {-50, 32}},
                      {{-20, 10}, {-20, -26}, {-1, -36}, {-1, -54}}}};
    AddTerminal(quay);
    AddFerryBerth(quay);
    quay.AddNameBoard({13, 9}, 0, "HARBOUR");
    return quay;
}

}  // namespace content::world
