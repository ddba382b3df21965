// Each landmark of a town gets a square beside a main street: near the middle, and where drivers see it ahead.
#include "content/world/plan/lots/LotLayouts.h"
#include "content/world/plan/towns/Cities.h"

namespace content::world {
namespace {

using Dressing = LotLayout::Dressing;

constexpr Vec2 CityHalf{35, 34}, VillageHalf{21, 22};

const Dressing CitySquare[] = {
    {"fountain", {{0, 23}}},
    {"flag", {{-31, 31}, 90, 2, {62, 0}}},
    {"flag", {{-24, 31}, 90, 2, {48, 0}}},
    {"lantern", {{-15, 30}, 0, 2, {30, 0}}},
    {"lantern", {{-15, 15}, 0, 2, {30, 0}}},
    {"market stall", {{-30, 16}, 90, 3, {0, 5}}},
    {"cafe table", {{26, 16}, 0, 3, {0, 4}}},
    {"cafe table", {{30, 18}, 0, 3, {0, 4}}},
    {"kiosk", {{-21, 26}}},
    {"bench", {{-9, 23}, 90}},
    {"bench", {{9, 23}, -90}},
    {"planter", {{-8, 32}, 0, 2, {16, 0}}},
};

const Dressing VillageSquare[] = {
    {"fountain", {{12, 16}}},
    {"lantern", {{-14, 19}}},
    {"bench", {{-8, 17}}},
    {"planter", {{-11, 13}}},
};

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

std::optional<Plot> FindSquare(const Cell& cell, const Town& town) {
    constexpr float SteepestStreet = 0.03f, BestVista = 400;
    const Vec2 half = town.IsCity() ? CityHalf : VillageHalf;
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
                const float fault = outskirts + std::max(0.f, std::abs(sample.grade) - 0.008f) * 60 -
                                    0.3f * std::min(1.f, Vista(cell, plot.ToMap({0, -10})) / BestVista);
                if (fault < least && cell.IsFree(plot, 3.6f, 25)) {
                    least = fault;
                    best = plot;
                }
            }
        }
    }
    return best;
}

void AddSquare(Cell& cell, const Town& town, const Landmark& landmark) {
    const std::optional<Plot> plot = FindSquare(cell, town);
    if (!plot) return;
    cell.AddLot({LotKind::Square, town.place, *plot});
    const Vec2 behind(0, town.IsCity() ? LandmarkHalf.y + 1 - CityHalf.y : -6);
    cell.things.push_back({landmark.name, plot->ToCell(behind), plot->Yaw(), town.IsCity() ? Vec3(1) : Hex(0xD6CEBA)});

    Dice dice(landmark.name, town.place->number);
    const Vec3 flag = Hex(Cloths[Dice(town.place->country).Below(4)]);
    using Dressings = std::span<const Dressing>;
    for (const Dressing& dressing : town.IsCity() ? Dressings(CitySquare) : Dressings(VillageSquare)) {
        for (int i = 0; i < dressing.row.count; i++) {
            const Spot spot = dressing.row.On(*plot, i);
            cell.things.push_back({std::string(dressing.model), spot.position, spot.yaw, Hex(dice.Pick(Cloths)), flag});
        }
    }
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
