// Where a rig turns round beside the open road, and its driver sits down for a moment, each in the manner of its land.
#include "content/world/plan/lots/LotLayouts.h"
#include "content/world/plan/towns/Styles.h"

namespace content::world {
namespace {

struct Rest {
    std::string_view seats, treat;
};

// In the order of Architecture.
constexpr Rest Rests[] = {
    {"picnic table", "kiosk"},
    {"picnic table", "market stall|beehives"},
    {"picnic table", "log cabin|logs"},
    {"bench", "bicycles"},
    {"bench", "kiosk"},
    {"picnic table", "planter"},
    {"cafe table", "geraniums|planter"},
    {"cafe table", "market stall"},
    {"bench", "tent"},
    {"picnic table", "wind pump|newspaper boxes"},
    {"picnic table", "lookout|logs"},
    {"cafe table", "kiosk|market stall"},
};

}  // namespace

LotLayout LayByLayout(const Place& land, int luck) {
    constexpr float Drive = 42, Lane = 1.5f;
    LotLayout lot{.drives = {-Drive, Drive},
                  .points = {{"turningPointList", {{2 - Drive, Lane}, 90, 2, {2 * Drive - 4, 0}}}},
                  .dressing = {{"floodlight", {{0, 14.8f}, 180}}},
                  .arrows = {{{-Drive, 10}, 180}, {{Drive, 10}}},
                  .tyreMarks = {{{-Drive, 17}, {-Drive, Lane}, {Drive, Lane}, {Drive, 17}}}};
    if (land.kind == PlaceKind::Special) {
        lot.PaveForGoods(land, {{-18, -13}, 90, 3, {18, 0}});
        return lot;
    }
    lot.BuildAsIn(land);
    lot.fence = lot.streetFence = {};

    const Style style = StyleOf(land);
    const Rest& rest = Rests[size_t(style.architecture)];
    const float hand = luck % 2 ? 1 : -1;
    lot.beds = {{{-50, -16.6f}, {50, -8}}, {{-24, 12.8f}, {24, 16.8f}}};
    Append(lot.dressing, {{rest.seats, {{hand * 14, -11.2f}, 15, 2, {hand * -8, 0.5f}}, 1, style.colour},
                          {rest.treat, {{hand * -14, -12.2f}}, 1, style.colour},
                          {"bench", {{hand * -3, -9.6f}}},
                          {"bin", {{hand * -1, -9.4f}, 0, 2, {hand * 20, 0}}, 1, style.colour}});
    lot.plantings = {{Habit::Native, {{hand * 46, -13.5f}, 0, 4, {hand * -8.5f, 0.6f}}},
                     {Habit::Native, {{hand * -24, -14}, 0, 3, {hand * -10.5f, 0.7f}}},
                     {Habit::Bush, {{-12, 14.8f}, 0, 2, {24, 0}}}};
    if (luck < 2)
        lot.plantings.push_back({Habit::Native, {{-18, 14.8f}, 0, 2, {36, 0}}});
    else
        lot.dressing.push_back({"poppies|marigolds|geraniums", {{-18, 14.8f}, 0, 2, {36, 0}}});
    return lot;
}

}  // namespace content::world
