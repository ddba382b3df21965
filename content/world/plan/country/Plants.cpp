#include "content/world/plan/country/Plants.h"

#include "content/world/plan/country/Ground.h"
#include "content/world/plan/roads/RoadDistance.h"

namespace content::world {
namespace {

constexpr float Pitch = 9.5f;
constexpr float GrownTo = HalfCell + 2400;

// How far from a road the plants of each reach still grow, and how many grid steps they may stray from their point.
struct Reach {
    float fromRoad, stray;
};
constexpr Reach Reaches[] = {{0, 0}, {170, 1}, {520, 1.4f}, {1300, 2}, {FarAway, 4}};

int ReachOf(int column, int row) {
    if (column % 4 == 0 && row % 4 == 0) return 4;
    if (column % 2 == 0 && row % 2 == 0) return 3;
    return (column + row) % 2 == 0 ? 2 : 1;
}

bool IsClear(const Cell& cell, Vec2 point, float toRoads) {
    const auto road = cell.roads.Nearest(point, toRoads + 4);
    if (road && road->sample.depth < 30 && road->edge < toRoads + (road->sample.town ? 3 : 0)) return false;
    const auto inMouth = [&](uint16_t index) {
        const Mouth& mouth = cell.roads.mouths[index];
        return distance(point, OnMap(mouth.middle)) < cell.roads.ways[mouth.way].ends[mouth.end].cut + 6;
    };
    return !std::ranges::any_of(cell.roads.MouthsNear(point), inMouth) && !cell.IsBuiltOn({point, Vec2(1.2f)}, 1) &&
           cell.country.ShoreAt(point).away > 5;
}

float Steepness(const Cell& cell, Vec3 point) {
    return length(Vec2(GroundHeight(cell, OnMap(point) + Vec2(3, 0)), GroundHeight(cell, OnMap(point) + Vec2(0, 3))) -
                  point.y) /
           3;
}

// Trees of a kind stand together.
Tree PickTree(const Biome& biome, Vec2 point, Dice& dice) {
    float sum = 0;
    for (float share : biome.trees) sum += share;
    float pick = sum * std::clamp(0.6f * dice.Roll() + 0.4f * (0.5f + Noise(point / 120.f)), 0.f, 0.999f);
    int kind = 0;
    while (kind + 1 < TreeKinds && pick >= biome.trees[kind]) pick -= biome.trees[kind++];
    return Tree(kind);
}

struct Growth {
    float chance;
    float size = 1;
};

Growth GrowthAt(const Cell& cell, const Biome& biome, Vec2 point) {
    const float woods = cell.country.Woods(point), town = cell.country.InTown(point);
    if (cell.country.NearSpecialRoad(point) > 0.9f) return {woods > 0 && !biome.IsDesert() ? 0.16f : 0.01f};
    if (cell.NearestLot(point, 16)) return {biome.IsDesert() ? 0.3f : 0.7f};  // a green frame round each yard
    if (town > 0.02f)  // parks where no street came, gardens between the houses
        return {(!cell.roads.Nearest(point, 46) ? 0.3f
                 : town > 0.45f                 ? 0.1f
                                                : 0.26f) *
                    (biome.IsDesert() ? 0.3f : 1),
                0.9f};
    if (biome.IsDesert()) return {std::max(woods > 0 ? 0.14f : 0.012f, cell.country.Watered(point) * 0.2f)};
    if (woods > -0.04f) return {woods > 0 ? 0.8f : 0.22f, 1.1f};
    const Parcel parcel = ParcelAt(point);
    if (parcel.toBorder < Pitch * 0.42f && glm::fract(parcel.luck * 53) < (biome.woods > 0.3f ? 0.7f : 0.45f))
        return {0.75f, glm::fract(parcel.luck * 19) < 0.5f ? 0.55f : 0.95f};  // a hedge or a row between two fields
    return {(0.012f + 0.03f * biome.woods) * (parcel.toBorder > 6 ? 0.3f : 1), 1.2f};
}

void GrowAt(const Cell& cell, const RoadDistance& roads, int column, int row, std::vector<Plant>& plants) {
    const int reach = ReachOf(column, row);
    const float fromRoad = roads.At(Vec2(column, row) * Pitch);
    if (fromRoad > Reaches[reach].fromRoad) return;
    Dice dice("", column, row);
    const Vec2 point = (Vec2(column, row) + Vec2{dice.Roll(), dice.Roll()} * Reaches[reach].stray) * Pitch;
    if (cell.country.Height(point) < 1) return;
    const Biome& biome = cell.country.BiomeAt(point);
    const Growth growth = GrowthAt(cell, biome, point);
    if (!dice.Chance(growth.chance) || !IsClear(cell, point, 5)) return;
    const Vec3 foot = AtHeight(point, GroundHeight(cell, point));
    if (foot.y < 2.2f || foot.y > biome.snowLine + dice.Between(-40, 30) ||
        (fromRoad < 500 && Steepness(cell, foot) > 0.9f))
        return;
    Tree kind = biome.IsDesert() && cell.country.Watered(point) > 0.3f && dice.Chance(0.8f)
                    ? Tree::Palm
                    : PickTree(biome, point, dice);
    if (kind == Tree::Fir && cell.country.InTown(point) > 0.3f && dice.Chance(0.85f)) kind = Tree::Leaf;
    plants.push_back({kind, foot - Up * 0.25f, growth.size * dice.Between(0.75f, 1.25f),
                      kind == Tree::Scrub ? std::min(reach, 2) : reach});
}

void LineStreet(const Cell& cell, const Way& way, int index, std::vector<Plant>& plants) {
    const Sample& sample = way.samples[index];
    const Biome& biome = cell.country.BiomeAt(OnMap(sample.position));
    const float along = float(index) * Way::Step;
    const Tree kind = biome.Share(Tree::Palm) > 0.2f ? Tree::Palm : Tree::Leaf;
    Dice dice("street", index, way.Count());
    for (int side : BothSides) {
        const Vec3 foot = way.Beside(sample, side, 1.6f, 0.05f);
        if (index % 4 == 2 && !way.IsOpen(side, along, 8) && !way.IsOpen(Median, along, 4) &&
            !cell.IsBuiltOn({OnMap(foot), Vec2(0.3f)}, 0) && !cell.NearestLot(OnMap(foot), 5) && dice.Chance(0.75f))
            plants.push_back({kind, foot, dice.Between(0.5f, 0.66f), 1});
    }
    if (index % 6 == 0 && way.Inner(sample) > 1.2f && !way.IsOpen(Median, along, 14))
        plants.push_back({kind == Tree::Palm ? kind : Tree::Poplar, sample.position, dice.Between(0.6f, 0.75f), 1});
}

// Avenues are a few hundred metres long; bushes grow wherever the verge is free.
void LineOpenRoad(const Cell& cell, const Way& way, int index, std::vector<Plant>& plants) {
    const Sample& sample = way.samples[index];
    const Biome& biome = cell.country.BiomeAt(OnMap(sample.position));
    const bool avenue = sample.unpaved == 0 && biome.fields > 0.3f &&
                        Hills(cell.country.InWorld(OnMap(sample.position)) / 520.f + 77.f, 2) > 0.1f;
    const Tree tree = biome.Share(Tree::Poplar) > 0.08f  ? Tree::Poplar
                      : biome.Share(Tree::Birch) > 0.15f ? Tree::Birch
                                                         : Tree::Leaf;
    Dice dice("verge", index, way.Count());
    for (int side : BothSides) {
        const bool planted = avenue && index % 4 == 0;
        const float thicket = Smooth(-0.2f, 0.5f, Noise(OnMap(sample.position) / 45.f + float(side)));
        if (!planted && !dice.Chance((sample.unpaved > 0 ? 0.1f : 0.75f) * thicket)) continue;
        const Vec2 point = OnMap(way.Beside(sample, side, planted ? 4.5f + 2 * sample.highway : dice.Between(4, 18)));
        const float height = GroundHeight(cell, point);
        if (IsClear(cell, point, 3.5f) && height > 2 && height < biome.snowLine)
            plants.push_back({planted ? tree : Tree::Scrub, AtHeight(point, height - 0.15f),
                              planted ? dice.Between(0.9f, 1.2f) : dice.Between(0.45f, biome.IsDesert() ? 0.8f : 1.25f),
                              planted ? 2 : 0});
    }
}

}  // namespace

std::vector<Plant> GrowPlants(const Cell& cell) {
    std::vector<Plant> plants = cell.planted;
    const RoadDistance roads(cell);
    const int last = int(GrownTo / Pitch);
    for (int row = -last; row <= last; row++) {
        for (int column = -last; column <= last; column++) GrowAt(cell, roads, column, row, plants);
    }
    for (const Way& way : cell.roads.ways) {
        for (int i = 8; i + 8 < way.Count() && way.kind <= WayKind::Special; i++) {
            const Sample& sample = way.samples[i];
            const float along = float(i) * Way::Step;
            if (!sample.bridge && !sample.tunnel && along > way.Begin() + 8 && along < way.Finish() - 8 &&
                Outwards(OnMap(sample.position)) < HalfCell + 500)
                (sample.town ? LineStreet : LineOpenRoad)(cell, way, i, plants);
        }
    }
    return plants;
}

std::vector<Thing> ScatterRocks(const Cell& cell) {
    std::vector<Thing> rocks;
    for (const Way& way : cell.roads.ways) {
        Dice dice("rocks", way.Count());
        for (const Sample& sample : way.samples) {
            if (way.kind > WayKind::Special || sample.town || sample.depth > 50 ||
                Outwards(OnMap(sample.position)) > HalfCell)
                continue;
            const Vec2 point = OnMap(
                way.Beside(sample, dice.Chance(0.5f) ? Left : Right, dice.Between(sample.depth > 20 ? -10 : 5, 40)));
            const Vec3 foot = AtHeight(point, GroundHeight(cell, point));
            const Biome& biome = cell.country.BiomeAt(point);
            const bool wild = sample.unpaved > 0;
            const bool crag =
                (Steepness(cell, foot) > 0.65f && foot.y > sample.position.y + 5) || (wild && dice.Chance(0.12f));
            if (!dice.Chance(crag                       ? 0.7f
                             : biome.IsDesert() || wild ? 0.3f
                                                        : 0.06f) ||
                !IsClear(cell, point, crag ? 10 : 4) || foot.y < 1)
                continue;
            const Vec3 colour = wild || biome.IsDesert() ? CoverAt(cell, foot, Up).colour * 0.75f : Hex(biome.rock);
            rocks.push_back({crag ? "crag" : "stone", foot, dice.Between(0, 360), colour * dice.Between(0.75f, 1.1f),
                             Vec3(1), dice.Between(0.5f, 1.4f)});
        }
    }
    return rocks;
}

}  // namespace content::world
