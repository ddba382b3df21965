// Every few hundred metres of open road there is something worth a look.
#include "content/world/plan/country/Ground.h"
#include "content/world/plan/towns/HouseKits.h"

namespace content::world {
namespace {

constexpr uint32_t LoudColours[] = {0xE2571E, 0x14323F, 0x1D4F9C, 0x8C2A2E, 0x2F6B45};
constexpr int Billboards = 5;

// The land on one side of the road at one point, and what can be put there.
class Site {
public:
    Site(Cell& plannedCell, const Way& way, float along, Dice& luck)
        : cell(plannedCell),
          dice(luck),
          road(way.At(along)),
          side(dice.Chance(0.5f) ? Left : Right),
          edge(OnMap(way.Beside(road, side, 0))),
          biome(cell.country.BiomeAt(edge)) {}

    void Fill() {
        const float luck = dice.Roll();
        if (road.unpaved > 0)
            FillSpecialRoad(luck);
        else if (luck < 0.12f)
            Put("billboard " + std::to_string(dice.Below(Billboards)), {12, 0}, {5, 2},
                -road.ahead * float(side) - Out() * 0.25f);
        else if (biome.IsDesert() && cell.country.Watered(edge) < 0.3f)
            FillDesert(luck);
        else if (road.position.y < biome.snowLine - 120)
            FillCountry(luck);
    }

private:
    Vec2 Out() const { return road.Side(side); }

    // What is quarried or mined along it.
    void FillSpecialRoad(float luck) {
        struct Works {
            std::string_view road;
            const char *common, *rare;
        };
        constexpr Works All[] = {{"Marble", "marble blocks", "gantry crane"}, {"CoalMine", "coal heap", "headframe"},
                                 {"Mine", "ore heap", "headframe"},           {"Volcano", "lava pool", "ruin"},
                                 {"Frozen", "logs", "water tower"},           {"Mountain", "logs", "church"}};
        for (const Town& special : cell.country.SpecialRoads()) {
            const Works& works = *std::ranges::find(All, special.place->id, &Works::road);
            if (special.Outskirts(edge) > 1.2f) continue;
            // They dig themselves into the slope.
            const bool rare = luck < 0.05f;
            const Plot plot{edge + Out() * (rare ? 34.f : 13.f), Vec2(rare ? 22 : 6), -Out()};
            if (cell.IsBuiltOn(plot, 2) || cell.roads.Nearest(plot.middle, plot.half.x + 5)) continue;
            const float height = GroundHeight(cell, plot.middle);
            if (std::abs(GroundHeight(cell, plot.ToMap(plot.half)) - height) > 2.5f) continue;
            cell.Occupy(plot);
            cell.things.push_back({rare ? works.rare : works.common, AtHeight(plot.middle, height - 0.1f), plot.Yaw(),
                                   Hex(biome.walls[0]), Hex(biome.roofs[0])});
        }
    }

    void FillDesert(float luck) {
        if (luck < 0.36f)
            PutRow("oil pump", 3, {45, 0}, {40, 35}, {2, 5});
        else if (luck < 0.48f)
            Put("ruin", {dice.Between(24, 60), 0}, {9, 5}, -Out());
        else if (luck < 0.6f)
            PutRow("tent", 3, {30, 0}, {5, 14}, {4, 3});
        else if (luck < 0.66f)
            Put("water tower", {30, 0}, {4, 4}, -Out());
    }

    void FillCountry(float luck) {
        if (luck < 0.46f)
            PutFarm();
        else if (luck < 0.62f && biome.fields > 0.3f)
            PutHerd("bale", 9);
        else if (luck < 0.8f && biome.fields > 0.1f)
            PutHerd("cow", 8);
        else if (luck < 0.86f && biome.name == "polder")
            Put("windmill", {40, 0}, {7, 7}, -Out());
        else if (luck < 0.86f && biome.woods < 0.38f)
            PutRow("wind turbine", 4, {240, 0}, {90, 170}, {3, 3});
        else if (luck < 0.88f && biome.name == "alpine")
            Put("church", {dice.Between(50, 110), 0}, {9, 16}, -Out());
        else if (luck < 0.93f && biome.woods > 0.3f)
            PutRow("logs", 2, {9, 0}, {0, 9}, {3, 3});
    }

    void PutFarm() {
        const Architecture architecture = ArchitectureOf(cell.country.NearestTown(edge).place->country);
        const float back = dice.Between(22, 70);
        PutHouse(*dice.Pick(HouseKitsFor(architecture, HouseUse::Home)), {back, -18}, Hex(dice.Pick(biome.walls)));
        PutHouse(*dice.Pick(HouseKitsFor(architecture, HouseUse::Barn)), {back + 12, 8},
                 Hex(dice.Chance(0.5f) ? 0x7A4030 : 0x6E5A44));
        Put("silos", {back + 18, 34}, {6, 4}, -Out());
        Put("tractor", {back + 2, 2}, {1.5f, 2.5f}, road.ahead);
    }

    void PutHouse(const HouseKit& kit, Vec2 at, Vec3 walls) {
        if (!Put(kit.name, at + Vec2(kit.depth / 2, 0), Vec2(kit.width, kit.depth) / 2.f, -Out())) return;
        Thing& house = cell.things.back();
        house.position += AtHeight(-Out() * kit.depth / 2.f, 0.1f);
        house.paint = walls;
    }

    void PutHerd(const std::string& model, int count) {
        for (int i = 0; i < count; i++) {
            const Vec2 at(dice.Between(14, 60), dice.Between(-35, 35));
            if (Put(model, at, {1, 1.2f}, Heading(dice.Between(0, 360))))
                cell.things.back().paint = Hex(dice.Chance(0.6f) ? 0x7A4A2A : 0x26221F);
        }
    }

    void PutRow(const std::string& model, int count, Vec2 first, Vec2 step, Vec2 half) {
        for (int i = 0; i < count; i++) Put(model, first + step * float(i), half, -Out());
    }

    // `at` counts metres away from the road and along it.
    bool Put(const std::string& model, Vec2 at, Vec2 half, Vec2 facing) {
        const Plot plot{edge + Out() * at.x + road.ahead * at.y, half, normalize(facing)};
        if (!cell.IsFree(plot, 4, 1.5f)) return false;
        const float height = GroundHeight(cell, plot.middle);
        for (Vec2 corner : {Vec2(-1, -1), Vec2(1, -1), Vec2(1, 1), Vec2(-1, 1)}) {
            if (std::abs(GroundHeight(cell, plot.ToMap(half * corner)) - height) > 0.12f * length(half) + 0.1f)
                return false;
        }
        cell.Occupy(plot);
        cell.things.push_back({model, AtHeight(plot.middle, height - 0.1f), plot.Yaw(), Hex(dice.Pick(LoudColours)),
                               Hex(dice.Pick(biome.roofs))});
        if (model == "church" || model == "ruin" || model == "windmill") cell.things.back().paint = Hex(biome.walls[0]);
        return true;
    }

    Cell& cell;
    Dice& dice;
    const Sample road;
    const int side;
    const Vec2 edge;
    const Biome& biome;
};

}  // namespace

void PlaceSights(Cell& cell) {
    for (const Way& way : cell.roads.ways) {
        Dice dice(cell.country.cell.Name() + " sights", int(way.Length()));
        for (float along = 90; along < way.Length() - 60 && way.kind <= WayKind::Special;
             along += dice.Between(90, 200) * (way.At(along).unpaved > 0 ? 0.4f : 1)) {
            const Sample road = way.At(along);
            if (!road.town && !road.tunnel && !road.bridge && Outwards(OnMap(road.position)) < HalfCell + 600)
                Site(cell, way, along, dice).Fill();
        }
    }
}

}  // namespace content::world
