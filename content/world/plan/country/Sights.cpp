// Every few hundred metres of open road there is something worth a look.
#include "content/world/plan/country/Ground.h"
#include "content/world/plan/country/SightKinds.h"
#include "content/world/plan/towns/HouseKits.h"
#include "engine/object/Log.h"

namespace content::world {
namespace {

using Layout = SightKind::Layout;

constexpr uint32_t LoudColours[] = {0xE2571E, 0x14323F, 0x1D4F9C, 0x8C2A2E, 0x2F6B45};
constexpr int Billboards = 5, Attempts = 8;
constexpr float FenceLength = 6;
constexpr Vec2 Corners[] = {{-1, -1}, {1, -1}, {1, 1}, {-1, 1}};

bool Names(std::string_view words, std::string_view word) {
    return engine::Concat(' ', words, ' ').find(engine::Concat(' ', word, ' ')) != std::string::npos;
}

// The land on one side of the road at one point, and what can be put there.
class Site {
public:
    Site(Cell& plannedCell, const Way& way, float along, Dice& luck)
        : cell(plannedCell),
          dice(luck),
          road(way.At(along)),
          side(dice.Chance(0.5f) ? Left : Right),
          edge(OnMap(way.Beside(road, side, 0))),
          biome(cell.country.BiomeAt(edge)),
          nation(cell.country.NearestTown(edge).place->country) {}

    /// Answers what now stands there: nothing if the land had no room for what the dice chose.
    const SightKind* Fill(const SightKind* before) {
        const SightKind* kind = Choose(before);
        const size_t things = cell.things.size();
        if (kind) Build(*kind, dice.Between(kind->away.x, kind->away.y));
        return cell.things.size() > things ? kind : nullptr;
    }

private:
    Vec2 Out() const { return road.Side(side); }
    /// `at` counts metres away from the road and along it. The plot looks at the road.
    Plot PlotAt(Vec2 at, Vec2 half) const { return {edge + Out() * at.x + road.ahead * at.y, half, -Out()}; }

    bool Fits(const SightKind& kind) const {
        for (const Town& special : cell.country.SpecialRoads())
            if (road.unpaved > 0 && special.Outskirts(edge) < 1.2f) return Names(kind.where, special.place->id);
        if (kind.where == "coast") return cell.country.FromSea(edge) < 700 || cell.country.ShoreAt(edge).away < 300;
        return kind.where.empty() || Names(kind.where, biome.name) || Names(kind.where, nation);
    }

    const SightKind* Choose(const SightKind* before) {
        const SightKind* chosen = nullptr;
        float weights = 0;
        for (const SightKind& kind : SightKinds()) {
            if ((before && kind.model == before->model) || !Fits(kind)) continue;
            weights += kind.weight;
            if (dice.Chance(kind.weight / weights)) chosen = &kind;
        }
        return chosen;
    }

    void Build(const SightKind& kind, float away) {
        const Vec2 first(away + kind.half.y, 0);
        switch (kind.layout) {
            case Layout::Alone:
                if (Put(kind, PlotAt(first, kind.half))) KeepInView(away, kind.half.x);
                return;
            case Layout::Row:
                for (int i = 0; i < kind.count; i++)
                    Put(kind, PlotAt(first + Vec2(0.5f, 2.3f) * kind.half.x * float(i), kind.half));
                return;
            case Layout::Flock: return PutFlock(kind, PlotAt(first + Vec2(14, 0), {28, 14}));
            case Layout::Paddock: return PutPaddock(kind, PlotAt({away + 15, 0}, {24, 15}));
            case Layout::Farm: return PutFarm(kind, away);
            case Layout::Facing: return PutBillboard(kind, PlotAt(first, kind.half));
            case Layout::Afloat: return PutAfloat(kind);
            case Layout::Aloft: return PutAloft(kind, away);
        }
    }

    // No trees grow between it and those who come along the road.
    void KeepInView(float away, float halfWidth) {
        if (away > 130) return;
        cell.ClearGlade(PlotAt({away / 2 + 4, 0}, {halfWidth + 0.7f * away, away / 2 + 4}));
    }

    void PutFlock(const SightKind& kind, const Plot& pasture) {
        for (int i = 0; i < kind.count; i++) {
            const Vec2 own = pasture.half * Vec2{dice.Between(-0.9f, 0.9f), dice.Between(-0.85f, 0.85f)};
            Put(kind, {pasture.ToMap(own), kind.half, Heading(dice.Between(0, 360))});
        }
        cell.ClearGlade(pasture);
    }

    void PutPaddock(const SightKind& kind, const Plot& paddock) {
        if (!IsRoomFor(paddock, 1.6f)) return;
        PutFlock(kind, paddock);
        for (int corner = 0; corner < 4; corner++) {
            const Vec2 from = paddock.ToMap(paddock.half * Corners[corner]);
            const Vec2 to = paddock.ToMap(paddock.half * Corners[(corner + 1) % 4]);
            for (float along = FenceLength / 2; along < distance(from, to); along += FenceLength) {
                const Vec2 ahead = normalize(to - from), point = from + ahead * along;
                cell.things.push_back({"pasture fence", AtHeight(point, GroundHeight(cell, point)), YawOf(ahead) + 90});
            }
        }
        cell.Occupy(paddock);
    }

    void PutFarm(const SightKind& store, float away) {
        const Architecture architecture = ArchitectureOf(nation);
        if (!PutHouse(*dice.Pick(HouseKitsFor(architecture, HouseUse::Home)), {away, -18}, Hex(dice.Pick(biome.walls))))
            return;
        const uint32_t barn = biome.IsDry() ? biome.walls[1] : dice.Chance(0.5f) ? 0x7A4030 : 0x6E5A44;
        PutHouse(*dice.Pick(HouseKitsFor(architecture, HouseUse::Barn)), {away + 12, 8}, Hex(barn));
        Put(store, PlotAt({away + 18, 34}, store.half));
        Put({.model = "tractor"}, PlotAt({away + 2, 2}, {1.5f, 2.5f}));
        if (dice.Chance(0.3f)) PutPen(PlotAt({away + 6, -42}, {9, 13}));
        KeepInView(away, 26);
    }

    // Its cow walks about, so it is an object and no part of the landscape.
    void PutPen(const Plot& plot) {
        if (!IsRoomFor(plot, 0.2f)) return;
        cell.Occupy(plot);
        cell.animalPens.push_back({AtHeight(plot.middle, GroundHeight(cell, plot.middle)), plot.Yaw()});
    }

    bool PutHouse(const HouseKit& kit, Vec2 at, Vec3 walls) {
        const Vec2 half = Vec2(kit.width, kit.depth) / 2.f;
        if (!Put({.model = kit.name, .footing = 1.2f}, PlotAt(at + Vec2(half.y, 0), half))) return false;
        Thing& house = cell.things.back();
        house.position += AtHeight(-Out() * half.y, 0.1f);
        house.paint = walls;
        return true;
    }

    void PutBillboard(const SightKind& kind, Plot plot) {
        plot.ahead = normalize(-road.ahead * float(side) - Out() * 0.25f);
        if (!Put(kind, plot)) return;
        cell.things.back().model += engine::Concat(' ', dice.Below(Billboards));
        cell.ClearGlade({plot.middle + plot.ahead * 25.f, {9, 25}, plot.ahead});
    }

    void PutAfloat(const SightKind& kind) {
        int left = kind.count;
        for (float away = kind.away.x; away < kind.away.y && left > 0; away += 35) {
            const Vec2 point = PlotAt({away, dice.Between(-120, 120)}, kind.half).middle;
            const Shore shore = cell.country.ShoreAt(point);
            const float water = shore.away < -12 ? shore.level : 0;
            if (GroundHeight(cell, point) > water - 1.5f || cell.roads.Nearest(point, 40)) continue;
            Add(kind, AtHeight(point, water), dice.Between(0, 360));
            left--;
        }
    }

    void PutAloft(const SightKind& kind, float away) {
        for (int i = 0; i < kind.count; i++) {
            const Vec2 point = PlotAt(Vec2(away, 0) + Vec2(60, 90) * float(i), kind.half).middle;
            const float height = GroundHeight(cell, point) + dice.Between(45, 110);
            Add(kind, AtHeight(point, height), 0);
        }
    }

    bool IsRoomFor(const Plot& plot, float footing) const {
        if (cell.IsBuiltOn(plot, 1.5f)) return false;
        const float height = GroundHeight(cell, plot.middle);
        const glm::ivec2 probes = glm::ivec2(plot.half / 7.f) + 1;
        for (int row = -probes.y; row <= probes.y; row++) {
            for (int column = -probes.x; column <= probes.x; column++) {
                const Vec2 point = plot.ToMap(plot.half * Vec2(column, row) / Vec2(probes));
                const float ground = GroundHeight(cell, point);
                if (ground < 2.2f || std::abs(ground - height) > footing || cell.roads.Nearest(point, 3.8f) ||
                    cell.country.ShoreAt(point).away < 15)
                    return false;
            }
        }
        return true;
    }

    bool Put(const SightKind& kind, const Plot& plot) {
        if (!IsRoomFor(plot, kind.footing)) return false;
        cell.Occupy(plot);
        Add(kind, AtHeight(plot.middle, GroundHeight(cell, plot.middle) - 0.1f), plot.Yaw());
        return true;
    }

    void Add(const SightKind& kind, Vec3 position, float yaw) {
        const uint32_t colour = kind.colour == SightKind::Loud         ? dice.Pick(LoudColours)
                                : kind.colour == SightKind::LocalWalls ? biome.walls[0]
                                                                       : kind.colour;
        cell.things.push_back({std::string(kind.model), position, yaw, Hex(colour), Hex(dice.Pick(biome.roofs))});
    }

    Cell& cell;
    Dice& dice;
    const Sample road;
    const int side;
    const Vec2 edge;
    const Biome& biome;
    const std::string_view nation;
};

}  // namespace

void PlaceSights(Cell& cell) {
    for (const Way& way : cell.roads.ways) {
        Dice dice(cell.country.cell.Name() + " sights", int(way.Length()));
        const SightKind* before = nullptr;
        for (float along = 90; along < way.Length() - 60 && way.kind <= WayKind::Special;
             along += dice.Between(150, 230) * (way.At(along).unpaved > 0 ? 0.35f : 1)) {
            const Sample road = way.At(along);
            if (road.town || road.tunnel || Outwards(OnMap(road.position)) > HalfCell + 600) continue;
            const SightKind* placed = nullptr;
            for (int attempt = 0; attempt < Attempts && !placed; attempt++)
                placed = Site(cell, way, along + 5 * float(attempt), dice).Fill(before);
            before = placed;
        }
    }
}

}  // namespace content::world
