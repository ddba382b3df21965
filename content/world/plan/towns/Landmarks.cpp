// Every town has a square beside its main street, and on it the building by which one knows the town.
#include "content/world/plan/lots/LotLayouts.h"
#include "content/world/plan/towns/HouseKits.h"

namespace content::world {
namespace {

struct Landmark {
    std::string_view city, model;
};

constexpr Landmark Landmarks[] = {
    {"Berlin", "broadcast tower"}, {"Toronto", "broadcast tower"},
    {"Tehran", "broadcast tower"}, {"Paris", "lattice tower"},
    {"London", "clock tower"},     {"Venice", "clock tower"},
    {"Bern", "clock tower"},       {"Ottawa", "clock tower"},
    {"Amsterdam", "cathedral"},    {"Rome", "arena"},
    {"NewYork", "skyscraper"},     {"Dubai", "skyscraper"},
    {"Washington", "domed hall"},  {"Budapest", "domed hall"},
    {"Florence", "domed hall"},    {"Moscow", "domed hall"},
    {"Cairo", "pyramid"},
};

// These have a second square.
constexpr Landmark SecondLandmarks[] = {
    {"Bern", "domed hall"},    {"Berlin", "domed hall"},  {"Paris", "cathedral"},   {"London", "domed hall"},
    {"Rome", "domed hall"},    {"Istanbul", "mosque"},    {"Dubai", "mosque"},      {"Amsterdam", "windmill"},
    {"Zurich", "clock tower"}, {"Toronto", "skyscraper"}, {"NewYork", "cathedral"},
};

const LotLayout::Dressing CitySquare[] = {
    {"fountain", {{0, 20}}},
    {"flag", {{-30, 29}, 90, 2, {60, 0}}},
    {"flag", {{-22, 29}, 90, 2, {44, 0}}},
    {"lantern", {{-14, 28}, 0, 2, {28, 0}}},
    {"lantern", {{-14, 10}, 0, 2, {28, 0}}},
    {"market stall", {{-29, 12}, 90, 3, {0, 5}}},
    {"cafe table", {{26, 12}, 0, 4, {0, 4}}},
    {"cafe table", {{30, 14}, 0, 3, {0, 4}}},
    {"bench", {{-9, 20}, 90}},
    {"bench", {{9, 20}, -90}},
    {"planter", {{-8, 30}, 0, 2, {16, 0}}},
};

const LotLayout::Dressing VillageSquare[] = {
    {"fountain", {{10, 14}}},
    {"lantern", {{-14, 18}}},
    {"bench", {{-8, 15}}},
    {"planter", {{-11, 8}}},
};

constexpr uint32_t Cloths[] = {0xB3261E, 0xD9A521, 0x1F5C8C, 0x2F6B45, 0xE2571E};

std::string_view LandmarkOf(const Town& town) {
    const Landmark* own = std::ranges::find(Landmarks, town.place->id, &Landmark::city);
    if (own != std::end(Landmarks)) return own->model;
    const Architecture architecture = ArchitectureOf(town.place->country);
    if (architecture == Architecture::Oriental || town.place->country == "Turkey")
        return town.IsCity() ? "mosque" : "village mosque";
    if (!town.IsCity()) return "church";
    return architecture == Architecture::American && town.place->radius >= 900 ? "skyscraper" : "cathedral";
}

// The free land beside a main street that lies nearest to the town's middle.
std::optional<Plot> FindSquare(const Cell& cell, const Town& town) {
    const Vec2 half = town.IsCity() ? Vec2(34, 32) : Vec2(18, 21);
    std::optional<Plot> best;
    float least = 0.7f;
    for (const Way& way : cell.roads.ways) {
        for (int i = 12; i < way.Count() - 12 && way.kind <= WayKind::Road; i += 3) {
            const Sample& sample = way.samples[i];
            const float outskirts = town.Outskirts(OnMap(sample.position));
            for (int side : BothSides) {
                const Vec3 middle = way.Beside(sample, side, way.Pavement() + half.y, 0.15f);
                const Plot plot{OnMap(middle), half, -sample.Side(side), middle.y};
                if (outskirts < least && sample.town && std::abs(sample.grade) < 0.012f &&
                    cell.IsFree(plot, 3.6f, 25)) {
                    least = outskirts;
                    best = plot;
                }
            }
        }
    }
    return best;
}

void AddSquare(Cell& cell, const Town& town, std::string_view landmark) {
    const std::optional<Plot> plot = FindSquare(cell, town);
    if (!plot) return;
    cell.AddLot({LotKind::Square, town.place, *plot});
    const Biome& biome = cell.country.BiomeAt(plot->middle);
    const Vec2 behind(0, town.IsCity() ? -12 : -6);
    cell.things.push_back(
        {std::string(landmark), plot->ToCell(behind), plot->Yaw(), Hex(0xCFC2A4), Hex(biome.roofs[0])});

    Dice dice(town.place->id);
    using Dressings = std::span<const LotLayout::Dressing>;
    for (const LotLayout::Dressing& dressing : town.IsCity() ? Dressings(CitySquare) : Dressings(VillageSquare)) {
        for (int i = 0; i < dressing.row.count; i++) {
            const Spot spot = dressing.row.On(*plot, i);
            cell.things.push_back(
                {std::string(dressing.model), spot.position, spot.yaw, Hex(dice.Pick(Cloths)), Hex(Cloths[0])});
        }
    }
}

}  // namespace

void PlaceSquares(Cell& cell) {
    for (const Town& town : cell.country.Towns()) {
        AddSquare(cell, town, LandmarkOf(town));
        const Landmark* second = std::ranges::find(SecondLandmarks, town.place->id, &Landmark::city);
        if (second != std::end(SecondLandmarks)) AddSquare(cell, town, second->model);
    }
}

}  // namespace content::world
