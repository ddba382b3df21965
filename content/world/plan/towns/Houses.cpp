// Houses line all streets of a town: towers in the middle of a big city, closed rows with shops around them, homes
// with gardens and halls outside.
#include "content/world/plan/Cell.h"
#include "content/world/plan/towns/HouseKits.h"

namespace content::world {
namespace {

constexpr uint32_t ShopColours[] = {0x1F4E5F, 0x8C2F1B, 0x2F5D3A, 0x39356B, 0xA8701C, 0x5A1E2E, 0x22262A};
constexpr float BigCity = 950;  // radius

struct Choice {
    HouseUse use;
    float setBack;  // from the pavement
    float gap;      // to the next house
};

class HouseBuilder {
public:
    HouseBuilder(Cell& plannedCell, const Town& plannedTown)
        : cell(plannedCell),
          town(plannedTown),
          biome(cell.country.BiomeAt(OnMap(town.middle))),
          architecture(ArchitectureOf(town.place->country)),
          dice(town.place->id) {}

    void Line(const Way& way, int side) {
        for (float along = 4; along < way.Length() - 4;) {
            const Sample sample = way.At(along);
            const float outskirts = town.Outskirts(OnMap(sample.position));
            if (!sample.town || sample.bridge || outskirts > 1)
                along += 14;
            else
                along += TryHouse(way, along, side, outskirts);
        }
    }

private:
    // Old towns keep their middle for their landmarks, and build towers in a quarter beside it.
    bool IsBusinessQuarter(Vec2 point) const {
        const bool old = architecture == Architecture::French || architecture == Architecture::Southern ||
                         architecture == Architecture::Gabled;
        return town.place->radius > BigCity &&
               town.Outskirts(point + (old ? Vec2(0.3f * town.place->radius) : Vec2(0))) < (old ? 0.18f : 0.3f);
    }

    Choice Choose(bool mainStreet, Vec2 point) {
        const float outskirts = town.Outskirts(point);
        if (!town.IsCity() && mainStreet && outskirts < 0.3f)
            return {dice.Chance(0.45f) ? HouseUse::Shop : HouseUse::Home, 1.5f, 2.5f};
        if (town.IsCity() && mainStreet && outskirts > 0.7f && dice.Chance(0.22f)) return {HouseUse::Hall, 14, 16};
        if (!town.IsCity() || outskirts > (mainStreet ? 0.7f : 0.58f)) return {HouseUse::Home, 6, dice.Between(6, 13)};
        if (IsBusinessQuarter(point) && dice.Chance(0.5f)) return {HouseUse::Tower, 3, 7};
        if (mainStreet || dice.Chance(0.2f)) return {HouseUse::Shop, 0, 0};
        return {HouseUse::Terrace, 0, dice.Chance(0.2f) ? 6.f : 0.f};
    }

    const HouseKit& PickKit(HouseUse use, float outskirts) {
        std::vector<const HouseKit*> kits = HouseKitsFor(architecture, use);
        if (use == HouseUse::Tower) {  // they are listed by height, and the skyline peaks in the middle
            const bool skyline = architecture == Architecture::American || architecture == Architecture::Oriental;
            kits.resize(outskirts > 0.18f ? 3 : skyline ? 5 : 4);
        }
        return *dice.Pick(kits);
    }

    // Answers how far to go on.
    float TryHouse(const Way& way, float along, int side, float outskirts) {
        const Choice choice = Choose(way.IsMain(), OnMap(way.At(along).position));
        const HouseKit& kit = PickKit(choice.use, outskirts);
        const Sample street = way.At(along + kit.width / 2);
        const Vec3 front = way.Beside(street, side, way.Pavement() - 0.1f + choice.setBack, 0.14f);
        const Vec2 facing = -street.Side(side);
        const Plot plot{OnMap(front) - facing * kit.depth / 2.f, {kit.width / 2, kit.depth / 2}, facing};
        if (!cell.IsFree(plot, 2.2f, choice.gap > 2 ? 3 : -0.5f) || StandsInMouth(plot)) return 3;
        cell.Occupy(plot);

        Vec3 walls = Hex(dice.Pick(biome.walls)) * dice.Between(0.78f, 1.02f);
        if (choice.use >= HouseUse::Tower)
            walls = mix(walls, Vec3(0.38f, 0.43f, 0.48f), kit.floors > 12 ? 0.8f : 0.45f);
        cell.things.push_back(
            {kit.name, front, plot.Yaw(), walls, Hex(dice.Pick(biome.roofs)) * dice.Between(0.7f, 1.1f)});
        if (choice.use == HouseUse::Shop)
            cell.things.push_back(
                {"shop " + std::string(dice.Pick(ShopNames)), front, plot.Yaw(), Hex(dice.Pick(ShopColours))});
        if (choice.setBack == 6)
            cell.things.push_back({biome.IsDesert() ? "garden wall" : "garden", front, plot.Yaw(), walls});
        return kit.width + choice.gap;
    }

    bool StandsInMouth(const Plot& plot) const {
        for (uint16_t index : cell.roads.MouthsNear(plot.middle)) {
            for (const std::vector<Vec3>& edge : cell.roads.mouths[index].edges) {
                if (std::ranges::any_of(edge, [&](Vec3 point) { return plot.Away(OnMap(point)) < 2; })) return true;
            }
        }
        return false;
    }

    Cell& cell;
    const Town& town;
    const Biome& biome;
    const Architecture architecture;
    Dice dice;
};

}  // namespace

void BuildHouses(Cell& cell) {
    for (const Town& town : cell.country.Towns()) {
        HouseBuilder builder(cell, town);
        for (const Way& way : cell.roads.ways) {  // main streets come first in the list, so they choose first
            for (int side : BothSides) {
                if (way.kind != WayKind::Ring || side == Right) builder.Line(way, side);
            }
        }
    }
}

}  // namespace content::world
