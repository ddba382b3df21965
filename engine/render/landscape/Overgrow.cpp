#include "engine/render/landscape/Overgrow.h"

#include <algorithm>
#include <set>

#include "engine/render/Noise.h"

namespace engine {
namespace {

using Habit = Undergrowth::Habit;
using Crops = std::array<const Undergrowth*, Parcel::Crops>;

constexpr float LowestFoot = 0.25f;  // above the sea
constexpr float HedgeWidth = 2.2f;   // on its parcel's side of the border
constexpr float Verge = 12;          // metres from paving in which grass is thick, because people look there
constexpr float SteepestGrowth = 1.1f;

class Grower {
public:
    Grower(const LandscapeTile& tile, const GroundPatch& patch, const Crops& crops, std::vector<Plant>& plants)
        : tile(tile), patch(patch), crops(crops), plants(plants), step(tile.Size() / GroundPatch::Squares) {}

    /// `seed` keeps the places of one sort apart from those of all others.
    void Strew(const Undergrowth& sort, int flora, uint32_t seed) {
        const float stray = sort.habit == Habit::FieldHedge ? 0.3f : 1;
        ForLattice({1, 0}, Vec2(sort.pitch), [&](Vec2 corner) {
            const Vec2 point = corner + sort.pitch * stray * Vec2(LuckAt(corner, seed), LuckAt(corner, seed + 1));
            if (!Holds(point) || patch.FloraAt(InPatch(point)) != flora) return;
            const float thickness = PatchAt(sort, point, seed), luck = LuckAt(corner, seed + 2);
            if (luck >= thickness) return;
            const GroundPatch::Cover cover = patch.CoverAt(InPatch(point));
            if (luck < thickness * Welcome(sort, cover, point)) Put(sort, point, cover);
        });
    }

    /// In the rows that the ground's shader paints.
    void Sow(const Undergrowth& sort, int crop) {
        for (int direction = 0; direction < 2; ++direction) {
            ForLattice(Parcel::AcrossRows[direction], {Parcel::RowPitch, sort.pitch}, [&](Vec2 point) {
                if (!Holds(point)) return;
                const Parcel parcel = Parcel::At(point);
                if (parcel.Crop() != crop || parcel.RowDirection() != direction) return;
                const GroundPatch::Cover cover = patch.CoverAt(InPatch(point));
                if (IsField(parcel, cover)) Put(sort, point, cover);
            });
        }
    }

private:
    Vec2 InPatch(Vec2 point) const { return (point - tile.low) / step; }
    bool Holds(Vec2 point) const { return glm::floor((point - tile.low) / tile.Size()) == Vec2(0); }

    static bool IsField(Parcel parcel, const GroundPatch::Cover& cover) {
        return parcel.IsTilled(cover.tilled) && parcel.toBorder > Parcel::WildBorder;
    }

    bool MayStandIn(Parcel parcel, const Undergrowth& sort, const GroundPatch::Cover& cover) const {
        const bool meadow = crops[parcel.Crop()]->habit == Habit::Grass;
        return !IsField(parcel, cover) || (meadow && sort.kind.model == PlantKind::NoModel);
    }

    /// All points of a turned lattice that lie on the tile, and some around it.
    void ForLattice(Vec2 axis, Vec2 pitch, const auto& visit) const {
        const Vec2 across(-axis.y, axis.x), middle = tile.low + tile.Size() / 2;
        const Vec2 centre(glm::dot(middle, axis), glm::dot(middle, across));
        const float reach = tile.Size() / 2 * (std::abs(axis.x) + std::abs(axis.y));
        const glm::ivec2 first(glm::floor((centre - reach) / pitch)), last(glm::floor((centre + reach) / pitch));
        for (int row = first.y; row <= last.y; ++row)
            for (int column = first.x; column <= last.x; ++column)
                visit(axis * (float(column) * pitch.x) + across * (float(row) * pitch.y));
    }

    static float PatchAt(const Undergrowth& sort, Vec2 point, uint32_t seed) {
        constexpr int Period = 256;
        if (sort.share >= 1) return 1;
        const float noise = TiledNoise(Vec3(point / (sort.patchSize * Period), 0), Period, int(seed));
        const float edge = 0.17f + 0.66f * sort.share;  // the noise seldom leaves this range
        return 1 - glm::smoothstep(edge - 0.07f, edge + 0.07f, noise);
    }

    /// The chance that this ground leaves it.
    float Welcome(const Undergrowth& sort, const GroundPatch::Cover& cover, Vec2 point) const {
        const float fromPaving = cover.clearance * step;
        if (fromPaving < sort.fromPaving.x || fromPaving > sort.fromPaving.y) return 0;
        if (sort.habit == Habit::FieldHedge) {
            const Parcel parcel = Parcel::At(point);
            return parcel.toBorder < HedgeWidth && parcel.IsHedged() && cover.tilled > 0;
        }
        if (cover.tilled > 0 && !MayStandIn(Parcel::At(point), sort, cover)) return 0;
        return sort.habit == Habit::Grass ? cover.grass * (fromPaving < Verge ? 1 : 0.45f) : 1;
    }

    void Put(const Undergrowth& sort, Vec2 point, const GroundPatch::Cover& cover) {
        const Vec2 place = InPatch(point);
        const float height = patch.HeightAt(place), luck = LuckAt(point, 5);
        const Vec2 ahead(patch.HeightAt(place + Vec2(0.1f, 0)), patch.HeightAt(place + Vec2(0, 0.1f)));
        const float slope = glm::length(ahead - height) / (0.1f * step);
        if (height < LowestFoot || slope > SteepestGrowth) return;
        const float size = Lerp(sort.sizes.x, sort.sizes.y, luck * luck);
        Plant& plant =
            plants.emplace_back(sort.kind, Vec3(point.x, height - size * (0.04f + 0.3f * slope), point.y), Vec2(size));
        if (sort.habit == Habit::Grass) plant.tint *= cover.colour;
        if (sort.habit == Habit::Stone)
            plant.accent = glm::mix(cover.colour, plant.accent, 0.45f) * (0.7f + 0.5f * LuckAt(point, 6));
    }

    const LandscapeTile& tile;
    const GroundPatch& patch;
    const Crops crops;
    std::vector<Plant>& plants;
    const float step;
};

}  // namespace

std::vector<Plant> Overgrow(const LandscapeTile& tile, const GroundPatch& patch, const LandscapeModels& models,
                            const std::array<int32_t, Parcel::Crops>& crops, float distance) {
    std::vector<Plant> plants;
    Crops sown;
    std::ranges::transform(crops, sown.begin(), [&](int32_t crop) { return &ModelOf(models.crops, crop); });
    Grower grower(tile, patch, sown, plants);
    const auto shows = [distance](const Undergrowth& sort) { return sort.pitch > 0 && sort.kind.seenTo > distance; };

    std::set<int> floras;
    for (const GroundPatch::Cover& cover : patch.cover) floras.insert(int(cover.flora));
    for (const int flora : floras) {
        uint32_t seed = 0;
        for (const Undergrowth& sort : ModelOf(models.floras, flora))
            if (seed += 10; shows(sort)) grower.Strew(sort, flora, seed);
    }
    const bool tilled = std::ranges::max(patch.cover, {}, &GroundPatch::Cover::tilled).tilled > 0;
    for (int crop = 0; crop < Parcel::Crops && tilled; ++crop)
        if (shows(*sown[crop])) grower.Sow(*sown[crop], crop);
    return plants;
}

}  // namespace engine
