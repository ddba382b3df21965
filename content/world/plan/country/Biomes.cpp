#include "content/world/plan/country/Biomes.h"

#include <algorithm>
#include <stdexcept>
#include <string>

namespace content::world {
namespace {

using enum Crop;

// clang-format off
constexpr Biome Biomes[] = {
    {"taiga", 0.08f, 0.62f, 260, {0x646C44, 0x4C5A3A}, 0x827C54, 0x6F6A63, Wild::Heath, {Pasture, Wheat, Pasture, Bare},
     {0.05f, 0.75f, 0.20f}, {0xB5A68C, 0x9C5A44, 0xC9C2B0, 0x7F8C8D, 0xC2A46A}, {0x4A4E52, 0x5E3A30}},
    {"mixed_forest", 0.42f, 0.42f, 450, {0x74803E, 0x546C34}, 0x908A4E, 0x7A746A, Wild::Meadow, {Wheat, Pasture, Maize, Bare},
     {0.46f, 0.28f, 0.10f, 0, 0, 0, 0, 0, 0, 0, 0.16f}, {0xD8CCB2, 0xC9A27C, 0xB98A6E, 0xE2DCCB, 0xA9B4A6}, {0x8A4632, 0x5A4A44}},
    {"green_farmland", 0.80f, 0.18f, 450, {0x66823C, 0x4E6E34}, 0x868C4A, 0xC8C6BC, Wild::Hedgerows, {Pasture, Pasture, Wheat, Rape},
     {0.85f, 0.05f, 0.05f, 0, 0.05f}, {0xA8604A, 0xC7B79A, 0xE4DED0, 0x8E4B3A, 0x96705A}, {0x5B5552, 0x6E4638}},
    {"polder", 0.88f, 0.08f, 450, {0x68863E, 0x547638}, 0x828E4A, 0x8C8A84, Wild::Marsh, {Pasture, Pasture, Rape, Tulips},
     {0.60f, 0, 0.10f, 0, 0.30f}, {0x9A5440, 0x7E4636, 0xC9B89C, 0xE6E0D2, 0x5E4640}, {0x5A5654, 0x7C4030}},
    {"farmland", 0.78f, 0.18f, 450, {0x7A8040, 0x5A6C36}, 0x9A8E50, 0x8A7B62, Wild::Meadow, {Wheat, Maize, Rape, Bare},
     {0.70f, 0.08f, 0.10f, 0, 0.12f}, {0xDCCDA8, 0xD3B58A, 0xC99A78, 0xE9E2D0, 0xC8C2B4}, {0x96503A, 0x7E4232}},
    {"birch_forest", 0.35f, 0.48f, 350, {0x727E42, 0x566A38}, 0x908A52, 0x7A746A, Wild::Marsh, {Wheat, Pasture, Pasture, Bare},
     {0.10f, 0.25f, 0.65f}, {0xD9C9A0, 0xB6C2BE, 0xC98F6A, 0xE6E0D0, 0xD2B878}, {0x66706A, 0x7C4434}},
    {"boreal_lakes", 0.12f, 0.60f, 300, {0x687642, 0x4E623A}, 0x88844E, 0x8A807A, Wild::Heath, {Pasture, Wheat, Pasture, Bare},
     {0.07f, 0.62f, 0.23f, 0, 0, 0, 0, 0, 0, 0, 0.08f}, {0xB5A68C, 0x9C5A44, 0xD6D0C2, 0x7A8C92, 0x8A6A52}, {0x4A4E52, 0x5E3A30}},
    {"alpine", 0.45f, 0.32f, 450, {0x6E823C, 0x506A32}, 0x888A4A, 0x74716C, Wild::AlpineMeadow, {Pasture, Vines, Wheat, Orchard},
     {0.50f, 0.38f, 0.12f}, {0xE6DFCF, 0xC9B18C, 0x9A7350, 0xF0EBDF, 0xD8BE84}, {0x6E4030, 0x54484A}},
    {"steppe", 0.80f, 0.08f, 450, {0x847E46, 0x68703C}, 0x988850, 0x8F826C, Wild::Steppe, {Sunflowers, Bare, Wheat, Maize},
     {0.35f, 0, 0.20f, 0, 0.30f, 0, 0.15f}, {0xE2D6BC, 0xC7B08C, 0xD9C6A0, 0xB7A68C, 0xB4C0BC}, {0x7C4A38, 0x77787A}},
    {"mediterranean", 0.50f, 0.22f, 500, {0x948A52, 0x767A44}, 0xAA925C, 0xA09482, Wild::Maquis, {Wheat, Vines, Orchard, Lavender},
     {0.12f, 0, 0, 0.03f, 0, 0, 0.08f, 0.24f, 0.28f, 0.25f}, {0xE6D3AC, 0xD9AE82, 0xEFE6D2, 0xCF9A74, 0xD8B49C}, {0xA85C3E, 0xB26A48}},
    {"dry_steppe", 0.28f, 0.10f, 450, {0x8E7A52, 0x726E46}, 0x9C825A, 0x9C8468, Wild::Steppe, {Wheat, Orchard, Bare, Wheat},
     {0.12f, 0.12f, 0, 0, 0.36f, 0, 0.24f, 0, 0.16f}, {0xDCC8A2, 0xC9AC84, 0xE6DAC2, 0xB89878, 0xE8DFCE}, {0x9C5A40, 0x8C8478}},
    {"desert_sand", 0.03f, 0.03f, 900, {0xBA9268, 0xAA7E56}, 0xB2946E, 0xA87448, Wild::Sand, {Pasture, Maize, Wheat, Cotton},
     {0, 0, 0, 0.25f, 0, 0.15f, 0.60f}, {0xE4CFA4, 0xD8BC90, 0xEFE4CC, 0xC9A67C, 0xE8DFCE}, {0xC9B48C, 0xB49A78}},
    {"desert_rock", 0.06f, 0.05f, 480, {0xB4865A, 0xA06E46}, 0x9C885C, 0xA06440, Wild::StonyDesert, {Maize, Wheat, Pasture, Cotton},
     {0, 0, 0, 0.15f, 0, 0.15f, 0.70f}, {0xDCC49A, 0xC9A880, 0xE9DCC2, 0xB8946E, 0xE8DFCE}, {0xC2AA84, 0x9C8468}},
    {"prairie", 0.88f, 0.12f, 450, {0x808442, 0x66763A}, 0xA09254, 0x8A7B62, Wild::Meadow, {Maize, Wheat, Maize, Pasture},
     {0.80f, 0.05f, 0, 0, 0.10f, 0, 0, 0, 0, 0, 0.05f}, {0xE6E0D0, 0xB25E48, 0xC9BC9E, 0x9AA8AC, 0x96604A}, {0x5E5A58, 0x74483A}},
    {"subtropical", 0.38f, 0.42f, 900, {0x68823C, 0x507036}, 0x928C4E, 0x8C8474, Wild::Subtropical, {Orchard, Pasture, Cotton, Maize},
     {0.42f, 0, 0, 0.27f, 0, 0, 0.07f, 0, 0, 0.24f}, {0xEDE4D0, 0xE3B994, 0xA9C6BE, 0xD98F72, 0xE2D096}, {0x8A5444, 0x9AA0A0}},
    {"highland", 0.35f, 0.20f, 470, {0x7E7848, 0x60683C}, 0x907A52, 0x84705C, Wild::Steppe, {Wheat, Pasture, Orchard, Maize},
     {0.22f, 0, 0, 0, 0.22f, 0.20f, 0.20f, 0, 0.16f}, {0xD2BC98, 0xBF9C78, 0xE2D6BE, 0xA88468, 0xE8DFCE}, {0x8C5A44, 0x9C8C78}},
    {"savanna", 0.15f, 0.14f, 900, {0x967E4A, 0x7C7442}, 0x9C6E48, 0x94705A, Wild::Savanna, {Wheat, Maize, Cotton, Bare},
     {0.03f, 0, 0, 0.06f, 0, 0.66f, 0.25f}, {0xDCC094, 0xC99C72, 0xE6D6B8, 0xB4866A, 0xE8DFCE}, {0xA8785A, 0xA89A84}},
};
// clang-format on

}  // namespace

const Biome& BiomeNamed(std::string_view name) {
    const Biome* biome = std::ranges::find(Biomes, name, &Biome::name);
    if (biome == std::end(Biomes)) throw std::runtime_error("terrain.csv: unknown biome " + std::string(name));
    return *biome;
}

}  // namespace content::world
