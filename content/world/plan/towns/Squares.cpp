// Each landmark of a town gets a square beside a main street: near the middle, and where drivers see it ahead.
#include "content/world/plan/lots/LotLayouts.h"
#include "content/world/plan/towns/Cities.h"

namespace content::world {
namespace {

using Dressing = LotLayout::Dressing;

// A city's landmark stands right at the street, with open ground to both sides, so that it is seen from far along it.
// Where there is no room for that it does without.
constexpr Vec2 WideHalf{58, 28}, NarrowHalf{35, 28}, VillageHalf{24, 19};

const Dressing CitySquare[] = {
    {"flag", {{-33, 26}, 90, 2, {66, 0}}},
    {"lantern", {{-51, 25}, 0, 4, {34, 0}}},
    {"planter", {{-26, 26.5f}, 0, 2, {52, 0}}},
    {"lawn", {{-46, 8}}},
    {"bench", {{-52, 22}, 0, 3, {6, 0}}},
    {"fountain", {{45, 17}}},
    {"market stall", {{38, -8}, 90, 4, {0, 4.6f}}},
    {"cafe table", {{52, -14}, 0, 5, {0, 4}}},
    {"cafe table", {{48, -12}, 0, 4, {0, 4}}},
    {"kiosk", {{54, 22}, -90}},
    {"bicycles", {{38, 25}}},
};
const Row CityTrees[] = {{{-52, -22}, 0, 2, {12, 0}}, {{-52, -11}, 0, 2, {12, 0}}, {{41, -21}, 0, 2, {11, 0}}};

const Dressing VillageSquare[] = {
    {"fountain", {{19.5f, 14}}},      {"lantern", {{-14, 16}}},
    {"bench", {{-16, 11}}},           {"planter", {{-8, 16}, 0, 2, {16, 0}}},
    {"market stall", {{-20, 4}, 90}},
};
const Row VillageTrees[] = {{{-18, -12}, 0, 2, {37, 0}}};

constexpr uint32_t VillageWalls[] = {0xD6CEBA, 0xDEDCD4, 0xD2B88A, 0xC8A68C, 0xB8B2A4};
constexpr uint32_t Cloths[] = {0xA82A22, 0xC89C2C, 0x24587E, 0x2F6B45, 0xD8D2C2};

// From how many metres of main street something at this point stands in the gap between the houses ahead.
float Vista(const Cell& cell, Vec2 point) {
    constexpr int Stride = 5;
    constexpr float Nearest = 70, Furthest = 600, GapAhead = 0.1f;
    float seen = 0;
    for (const Way& way : cell.roads.ways) {
        for (int i = 0; i < way.Count() && way.kind <= WayKind::Road; i += Stride) {
            const Sample& sample = way.samples[i];
            const Vec2 to = point - OnMap(sample.position);
            const float away = length(to);
            if (away > Nearest && away < Furthest && std::abs(dot(to, sample.Side(Right))) < GapAhead * away)
                seen += Stride * Way::Step;
        }
    }
    return seen;
}

std::optional<Plot> FindSquare(const Cell& cell, const Town& town, Vec2 half) {
    constexpr float SteepestStreet = 0.03f, BestVista = 400;
    std::optional<Plot> best;
    float least = FarAway;
    for (const Way& way : cell.roads.ways) {
        for (int i = 12; i < way.Count() - 12 && way.kind <= WayKind::Road; i += 3) {
            const Sample& sample = way.samples[i];
            const float outskirts = town.Outskirts(OnMap(sample.position));
            if (!sample.town || sample.bridge || outskirts > 0.95f || std::abs(sample.grade) > SteepestStreet) continue;
            for (int side : BothSides) {
                const Vec3 middle = way.Beside(sample, side, way.Pavement() + half.y, 0);
                const Plot plot{OnMap(middle), half, -sample.Side(side), way.Beside(sample, side, 0, 0.15f).y};
                const float fault =
                    outskirts + std::max(0.f, std::abs(sample.grade) * half.x - 0.25f) * 1.5f -
                    (town.IsCity() ? 0.4f : 0.15f) * std::min(1.f, Vista(cell, plot.middle) / BestVista);
                if (fault < least && cell.IsFree(plot, 3, half == WideHalf ? 40 : 12)) {
                    least = fault;
                    best = plot;
                }
            }
        }
    }
    return best;
}

void Dress(Cell& cell, const Town& town, const Plot& plot) {
    const Style style = StyleOf(*town.place);
    Dice dice(town.place->id, int(plot.middle.x));
    using Dressings = std::span<const Dressing>;
    for (const Dressing& dressing : town.IsCity() ? Dressings(CitySquare) : Dressings(VillageSquare)) {
        for (int i = 0; i < dressing.row.count; i++) {
            const Spot spot = dressing.row.On(plot, i);
            if (plot.Away(OnMap(spot.position)) == 0)
                cell.things.push_back(
                    {std::string(dressing.model), spot.position, spot.yaw, Hex(dice.Pick(Cloths)), Hex(style.colour)});
        }
    }
    const bool hot = style.architecture == Architecture::Oriental || style.architecture == Architecture::Tropical;
    const Tree tree = hot ? Tree::Palm : style.architecture == Architecture::Southern ? Tree::Pine : Tree::Leaf;
    using Rows = std::span<const Row>;
    for (const Row& row : town.IsCity() ? Rows(CityTrees) : Rows(VillageTrees)) {
        for (int i = 0; i < row.count; i++) {
            const Vec3 foot = row.On(plot, i).position;
            if (plot.Away(OnMap(foot)) == 0) cell.planted.push_back({tree, foot, dice.Between(0.8f, 1.05f), 2});
        }
    }
}

void AddSquare(Cell& cell, const Town& town, const Landmark& landmark) {
    std::optional<Plot> plot = FindSquare(cell, town, town.IsCity() ? WideHalf : VillageHalf);
    if (!plot && town.IsCity()) plot = FindSquare(cell, town, NarrowHalf);
    if (!plot) return;
    cell.AddLot({LotKind::Square, town.place, *plot});
    const Vec3 paint = town.IsCity() ? Vec3(1) : Hex(Dice(town.place->id).Pick(VillageWalls));
    cell.things.push_back({landmark.name, plot->ToCell({0, -1}), plot->Yaw(), paint});
    Dress(cell, town, *plot);
}

}  // namespace

void PlaceSquares(Cell& cell) {
    for (const Town& town : cell.country.Towns()) {
        if (!town.IsCity()) {
            AddSquare(cell, town, LandmarkOfVillage(*town.place));
            continue;
        }
        for (const Landmark& landmark : CityNamed(town.place->id).landmarks) AddSquare(cell, town, landmark);
    }
}

}  // namespace content::world
