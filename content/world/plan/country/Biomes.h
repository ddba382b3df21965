// What a kind of country looks like: its ground, its crops, its trees and the colours of its houses.
#pragma once

#include <array>
#include <cstdint>
#include <string_view>

#include "content/world/plan/country/Flora.h"

namespace content::world {

/// Colours are 0xRRGGBB.
struct Biome {
    std::string_view name;
    float fields = 0;    // share of the open country that is tilled
    float woods = 0;     // share of the country under trees
    float snowLine = 0;  // metres
    std::array<uint32_t, 2> ground;
    uint32_t dry, rock;
    Wild wild;
    std::array<Crop, 4> crops;
    std::array<float, TreeKinds> trees;  // shares, in the order of Tree
    std::array<uint32_t, 5> walls;
    std::array<uint32_t, 2> roofs;

    bool IsDesert() const { return fields < 0.07f; }
    bool HasDunes() const { return name == "desert_sand"; }
    bool IsDry() const { return wild >= Wild::Steppe && wild != Wild::Subtropical; }
    bool HasChalkCliffs() const { return name == "green_farmland"; }
    float Share(Tree kind) const { return trees[size_t(kind)]; }
};

const Biome& BiomeNamed(std::string_view name);

}  // namespace content::world
