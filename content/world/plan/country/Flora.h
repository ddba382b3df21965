// The names of what grows. How each looks is in models/country/Vegetation.cpp.
#pragma once

#include <cstdint>

namespace content::world {

/// The last two stand in no biome's list: drought makes the one of Scrub, frost the other of Fir.
enum class Tree : uint8_t {
    Leaf,
    Fir,
    Birch,
    Palm,
    Poplar,
    Acacia,
    Scrub,
    Cypress,
    Olive,
    Pine,
    Maple,
    DryScrub,
    SnowyFir
};
constexpr int TreeKinds = int(Tree::Maple) + 1;

constexpr bool HasTrunk(Tree tree) { return tree != Tree::Scrub && tree != Tree::DryScrub; }

/// Grass, flowers, bushes and stones that are found together.
enum class Wild : uint8_t {
    Lawn,
    Meadow,
    Hedgerows,
    Marsh,
    AlpineMeadow,
    Heath,
    Steppe,
    Maquis,
    Savanna,
    Subtropical,
    StonyDesert,
    Sand,
    WoodFloor,
    Reeds,
    Scree,
    Snow,
};

enum class Crop : uint8_t { Bare, Pasture, Wheat, Maize, Rape, Sunflowers, Tulips, Lavender, Vines, Cotton, Orchard };

}  // namespace content::world
