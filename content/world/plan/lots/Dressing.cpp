// Puts on every lot the things and plants that its layout lists.
#include "content/world/plan/country/Biomes.h"
#include "content/world/plan/lots/LotLayouts.h"
#include "content/world/plan/towns/HouseKits.h"

namespace content::world {
namespace {

// Drawn from for each thing whose layout gives no paint.
constexpr uint32_t Paints[] = {0x8A3420, 0x1F4476, 0x2C5440, 0xC9C6BE, 0xB9561E,
                               0x3A4850, 0xB08A2A, 0x7C8890, 0xD2D2CE, 0x24567A};
constexpr uint32_t Accents[] = {0xC8501C, 0x14323F, 0x2F6B45, 0x8C2A2E, 0x1D4F9C};

// Turns one lot's layout into things and plants of its cell. It keeps references to both, so it
// must not outlive them; DressLots uses each one for a single statement. It appends to the cell's
// things and plants but leaves its lots alone.
class Dresser {
public:
    // The members are set in the order of their declaration, and the later ones need the earlier:
    // the accent reads the layout and the dice, the native tree the cell and the lot. The seeds
    // come from the lot itself, so the same lot is dressed alike each time.
    Dresser(Cell& into, const Lot& dressed)
        : cell(into),
          lot(dressed),
          layout(LayoutOf(lot)),
          dice(lot.place ? lot.place->id : "open road", int(lot.kind), int(lot.plot.middle.x / 50)),
          hauliers("hauliers", int(lot.plot.middle.x), int(lot.plot.middle.y)),
          accent(Hex(layout.accent ? layout.accent : dice.Pick(Accents))),
          native(NativeTree()) {}

    // A layout without a fence gets none along the street either, even if it names a street fence.
    void Dress() {
        for (const LotLayout::Dressing& dressing : layout.dressing) Put(dressing, false);
        for (const LotLayout::Dressing& dressing : layout.afloat) Put(dressing, true);
        for (const LotLayout::Planting& planting : layout.plantings) Plant(planting);
        if (layout.fence.empty()) return;
        for (const FenceRun& run : FenceRunsOf(lot)) Fence(run);
    }

private:
    std::string OneOf(std::string_view models) {
        // Starting with one empty name means there is always something to pick. The cast to void
        // gives both arms of the choice the same type.
        std::vector<std::string> names(1);
        for (char letter : models) letter == '|' ? void(names.emplace_back()) : names.back().push_back(letter);
        return dice.Pick(names);
    }

    // Those of a lay-by are of one kind.
    Tree NativeTree() const {
        const Biome& biome = cell.country.BiomeAt(lot.plot.middle);
        // A single pass draws by weight: each kind replaces the choice so far with its share of
        // the sum up to then. With weights 1 and 3 the first is taken at 1/1 and the second
        // replaces it at 3/4. Skipping zeros avoids dividing 0 by 0; if no kind is left, Leaf
        // stands.
        Dice luck("trees", int(lot.plot.middle.x), int(lot.plot.middle.y));
        Tree chosen = Tree::Leaf;
        float shares = 0;
        for (int kind = 0; kind < TreeKinds; kind++) {
            if (!HasTrunk(Tree(kind)) || biome.trees[kind] == 0) continue;
            shares += biome.trees[kind];
            if (luck.Chance(biome.trees[kind] / shares)) chosen = Tree(kind);
        }
        return chosen == Tree::Fir && lot.plot.height > biome.snowLine ? Tree::SnowyFir : chosen;
    }

    void Put(const LotLayout::Dressing& dressing, bool afloat) {
        for (int i = 0; i < dressing.row.count; i++) {
            if (!dice.Chance(dressing.chance)) continue;
            Spot spot = dressing.row.On(lot.plot, i);
            // Things afloat lie at height 0. The others add the layout's height at their own point
            // to that of the plot.
            spot.position.y = afloat ? 0 : spot.position.y + layout.HeightAt(dressing.row.At(i));
            const Vec3 paint = Hex(dressing.paint ? dressing.paint : dice.Pick(Paints));
            const std::string model = OneOf(dressing.model);
            cell.things.push_back({model, spot.position, spot.yaw, paint, accent});
            // The name is compared after the draw, so a tanker or a timber trailer from the same
            // list gets no haulier's lettering.
            if (model == "parked trailer" || model == "parked rig")
                cell.things.push_back({HaulierModel(TongueOfHaulier()), spot.position, spot.yaw});
        }
    }

    // Some have come from a town near by, maybe across a border.
    Tongue TongueOfHaulier() {
        constexpr float FromElsewhere = 0.4f;
        if (hauliers.Chance(FromElsewhere)) return StyleOf(*hauliers.Pick(cell.country.Towns()).place).tongue;
        return StyleOf(lot.place ? *lot.place : *cell.country.NearestTown(lot.plot.middle).place).tongue;
    }

    void Plant(const LotLayout::Planting& planting) {
        const bool palms = cell.country.BiomeAt(lot.plot.middle).Share(Tree::Palm) > 0.2f;
        const bool bush = planting.habit == Habit::Bush;
        // The order matters: where palms have more than a fifth, they replace both slim and
        // ordinary trees, but neither bushes nor native ones.
        const Tree kind = planting.habit == Habit::Native ? native
                          : bush                          ? Tree::Scrub
                          : palms                         ? Tree::Palm
                          : planting.habit == Habit::Slim ? Tree::Poplar
                                                          : Tree::Leaf;
        for (int i = 0; i < planting.row.count; i++)
            cell.planted.push_back(
                {kind, planting.row.On(lot.plot, i).position, dice.Between(0.52f, 0.66f), bush ? 0 : 2});
    }

    // Whole fields, a little larger or smaller than their model.
    void Fence(const FenceRun& run) {
        // At least one field keeps a very short run from dividing by zero. A run of 3.4 fields
        // gets 3, each stretched to 3.4 / 3, about 1.13.
        const float length = distance(run.from, run.to), fields = std::max(1.f, std::round(length / FenceField));
        // The row starts half a field in, as the fields are placed by their middles: with 4
        // fields, at 1/8 of the run.
        const Row row{mix(run.from, run.to, 0.5f / fields), YawOf(run.to - run.from) - 90, int(fields),
                      (run.to - run.from) / fields};
        for (int i = 0; i < row.count; i++) {
            const Spot spot = row.On(lot.plot, i);
            cell.things.push_back({std::string(run.alongStreet ? layout.streetFence : layout.fence), spot.position,
                                   spot.yaw, Hex(layout.fencePaint), Vec3(1), length / fields / FenceField});
        }
        for (Vec2 end : {run.from, run.to})
            if (run.alongStreet && std::abs(end.x) < lot.plot.half.x - 1)
                cell.things.push_back({"gate pillar", lot.plot.ToCell(end), lot.plot.Yaw()});
    }

    Cell& cell;
    const Lot& lot;
    const LotLayout layout;
    Dice dice, hauliers;
    const Vec3 accent;
    const Tree native;
};

}  // namespace

// A new Dresser for each lot starts its own dice, so what one lot draws doesn't alter the next.
void DressLots(Cell& cell) {
    for (const Lot& lot : cell.lots) Dresser(cell, lot).Dress();
}

}  // namespace content::world
