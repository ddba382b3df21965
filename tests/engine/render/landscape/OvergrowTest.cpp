#include "engine/render/landscape/Overgrow.h"

#include <gtest/gtest.h>

#include <set>

namespace engine {
namespace {

constexpr float RoadMiddle = 1060, RoadHalfWidth = 5, Shore = 2030;

LandscapeModels BushesAndOneCrop() {
    LandscapeModels models;
    models.floras = {
        {}, {{.kind = {.seenTo = 300}, .pitch = 3, .fromPaving = {4, 1e9f}}, {.kind = {.seenTo = 40}, .pitch = 2}}};
    models.crops = {{}, {.kind = {.seenTo = 100}, .pitch = 2}};
    return models;
}

/// A road that runs north, and the sea to the south.
GroundPatch RoadToTheSea(const LandscapeTile& tile, float tilled, float flora = 1) {
    const float step = tile.Size() / GroundPatch::Squares;
    GroundPatch patch;
    for (int row = -1; row <= GroundPatch::Squares + 1; ++row)
        for (int column = -1; column <= GroundPatch::Squares + 1; ++column)
            patch.Height(column, row) = 0.1f * (tile.low.y + float(row) * step - Shore);
    for (size_t i = 0; i < patch.cover.size(); ++i) {
        const float x = tile.low.x + float(i % GroundPatch::CoverAcross) * 2 * step;
        patch.cover[i] = {
            .tilled = tilled, .clearance = (std::abs(x - RoadMiddle) - RoadHalfWidth) / step, .flora = flora};
    }
    return patch;
}

TEST(Overgrow, KeepsOffPavingAndWaterAndStaysInPlaceWhenAFinerTileTakesOver) {
    const LandscapeModels models = BushesAndOneCrop();
    const LandscapeTile fine{.low = {1000, 2000}}, coarse{.low = {1000, 2000}, .level = 1};
    std::set<std::pair<float, float>> seenNear;
    for (const Plant& plant : Overgrow(fine, RoadToTheSea(fine, 0), models, {}, 0)) {
        EXPECT_GT(std::abs(plant.foot.x - RoadMiddle), RoadHalfWidth + plant.kind->seenTo / 300 * 3.9f);
        EXPECT_GT(plant.foot.z, Shore);
        EXPECT_NEAR(plant.foot.y, 0.1f * (plant.foot.z - Shore), 0.15f);
        EXPECT_TRUE(seenNear.emplace(plant.foot.x, plant.foot.z).second);
    }
    int shared = 0;
    for (const Plant& plant : Overgrow(coarse, RoadToTheSea(coarse, 0), models, {}, 165)) {
        ASSERT_GT(plant.kind->seenTo, 165);
        if (plant.foot.x < 1045 && plant.foot.z < 2125 && ++shared)
            EXPECT_TRUE(seenNear.contains({plant.foot.x, plant.foot.z}));
    }
    EXPECT_GT(shared, 300);
    EXPECT_THROW(Overgrow(fine, RoadToTheSea(fine, 0, 2), models, {}, 0), InputError);
}

TEST(Overgrow, SowsEachCropInTheRowsOfItsOwnParcelsAndLeavesWildPlantsTheBorders) {
    const LandscapeModels models = BushesAndOneCrop();
    const LandscapeTile tile{.low = {1000, 2500}, .level = 1};
    const int crop = Parcel::At(tile.low + 125.0f).Crop();
    std::array<int32_t, Parcel::Crops> crops{};
    crops[crop] = 1;
    int sown = 0;
    for (const Plant& plant : Overgrow(tile, RoadToTheSea(tile, 1), models, crops, 0)) {
        const Vec2 place(plant.foot.x, plant.foot.z);
        const Parcel parcel = Parcel::At(place);
        const bool isCrop = plant.kind == &models.crops[1].kind;
        ASSERT_EQ(parcel.toBorder > Parcel::WildBorder, isCrop);
        if (!isCrop) continue;
        const float row = glm::dot(place, Parcel::AcrossRows[parcel.RowDirection()]) / Parcel::RowPitch;
        ASSERT_NEAR(row, std::round(row), 0.01f);
        ASSERT_EQ(parcel.Crop(), crop);
        ++sown;
    }
    EXPECT_GT(sown, 1000);
}

}  // namespace
}  // namespace engine
