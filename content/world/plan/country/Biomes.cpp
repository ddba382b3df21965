#include "content/world/plan/country/Biomes.h"

#include <algorithm>
#include <stdexcept>
#include <string>

namespace content::world {
namespace {

// clang-format off
constexpr Biome Biomes[] = {
    {"taiga", 0.08f, 0.62f, 260, {0x6F7350, 0x565E42}, 0x8B8560, 0x6F6A63, {0x7F8A4C, 0x9A9358, 0x6F7F46, 0x857A58},
     {0.05f, 0.75f, 0.20f, 0, 0, 0, 0}, {0xB5A68C, 0x9C5A44, 0xC9C2B0, 0x7F8C8D, 0xC2A46A}, {0x4A4E52, 0x5E3A30}},
    {"mixed_forest", 0.42f, 0.42f, 450, {0x87904E, 0x6A7A40}, 0xA39A5E, 0x7A746A, {0xBBA65A, 0x7E9148, 0x9FA050, 0x8D7656},
     {0.55f, 0.35f, 0.10f, 0, 0, 0, 0}, {0xD8CCB2, 0xC9A27C, 0xB98A6E, 0xE2DCCB, 0xA9B4A6}, {0x8A4632, 0x5A4A44}},
    {"green_farmland", 0.80f, 0.18f, 450, {0x7C9448, 0x648240}, 0x9A9C58, 0x8C8A84, {0x86A04A, 0x7A9544, 0xB9AC5E, 0x93A552},
     {0.85f, 0.05f, 0.05f, 0, 0.05f, 0, 0}, {0xA8604A, 0xC7B79A, 0xE4DED0, 0x8E4B3A, 0x96705A}, {0x5B5552, 0x6E4638}},
    {"polder", 0.88f, 0.08f, 450, {0x7F9A4C, 0x6B8C44}, 0x97A058, 0x8C8A84, {0x7FA048, 0x90AA50, 0xC0AE5C, 0xB25A6A},
     {0.60f, 0, 0.10f, 0, 0.30f, 0, 0}, {0x9A5440, 0x7E4636, 0xC9B89C, 0xE6E0D2, 0x5E4640}, {0x5A5654, 0x7C4030}},
    {"farmland", 0.78f, 0.18f, 450, {0x8C8F4E, 0x6F7C42}, 0xAFA05E, 0x8A7B62, {0xC2AA5A, 0x8C9A4C, 0xD0B862, 0x8F7654},
     {0.70f, 0.08f, 0.10f, 0, 0.12f, 0, 0}, {0xDCCDA8, 0xD3B58A, 0xC99A78, 0xE9E2D0, 0xC8C2B4}, {0x96503A, 0x7E4232}},
    {"birch_forest", 0.35f, 0.48f, 350, {0x848C50, 0x6A7844}, 0xA39A62, 0x7A746A, {0xB9A860, 0x85954C, 0xA7A258, 0x8D7A58},
     {0.10f, 0.25f, 0.65f, 0, 0, 0, 0}, {0xD9C9A0, 0xB6C2BE, 0xC98F6A, 0xE6E0D0, 0xD2B878}, {0x66706A, 0x7C4434}},
    {"boreal_lakes", 0.12f, 0.60f, 300, {0x75804C, 0x5C6C42}, 0x96925C, 0x84807A, {0x8F984E, 0x9C9C58, 0x7B8A48, 0x8A7C5A},
     {0.12f, 0.65f, 0.23f, 0, 0, 0, 0}, {0xB5A68C, 0x9C5A44, 0xD6D0C2, 0x7A8C92, 0x8A6A52}, {0x4A4E52, 0x5E3A30}},
    {"alpine", 0.40f, 0.40f, 430, {0x7F8F49, 0x64783F}, 0x98985A, 0x7E7A72, {0x8EA04C, 0x7F9648, 0xB8AC60, 0x9AA656},
     {0.25f, 0.68f, 0.07f, 0, 0, 0, 0}, {0xE6DFCF, 0xC9B18C, 0x9A7350, 0xF0EBDF, 0xD8BE84}, {0x6E4030, 0x54484A}},
    {"steppe", 0.80f, 0.08f, 450, {0xA39A56, 0x8C8C4C}, 0xBCA964, 0x8F826C, {0xD2B04A, 0x5E5240, 0xC8B060, 0x9AA050},
     {0.35f, 0, 0.20f, 0, 0.30f, 0, 0.15f}, {0xE2D6BC, 0xC7B08C, 0xD9C6A0, 0xB7A68C, 0xB4C0BC}, {0x7C4A38, 0x77787A}},
    {"mediterranean", 0.50f, 0.22f, 500, {0xA79C60, 0x8E8C52}, 0xBFA66C, 0xB0A48E, {0xC9AE66, 0x8F9656, 0xB29A62, 0x9A8E5E},
     {0.28f, 0.05f, 0, 0.04f, 0.28f, 0.15f, 0.20f}, {0xE6D3AC, 0xD9AE82, 0xEFE6D2, 0xCF9A74, 0xD8B49C}, {0xA85C3E, 0xB26A48}},
    {"dry_steppe", 0.28f, 0.10f, 450, {0xB09A66, 0x9C8A58}, 0xBFA470, 0x9C8468, {0xC9AE66, 0xA79A5C, 0x98885A, 0xB89C66},
     {0.20f, 0.12f, 0, 0, 0.40f, 0, 0.28f}, {0xDCC8A2, 0xC9AC84, 0xE6DAC2, 0xB89878, 0xE8DFCE}, {0x9C5A40, 0x8C8478}},
    {"desert_sand", 0.03f, 0.03f, 900, {0xC9A680, 0xB8916A}, 0xB09C74, 0xB58A5C, {0x7E9448, 0x8CA24E, 0xA59A58, 0x6E8642},
     {0.03f, 0, 0, 0.45f, 0.02f, 0.10f, 0.40f}, {0xE4CFA4, 0xD8BC90, 0xEFE4CC, 0xC9A67C, 0xE8DFCE}, {0xC9B48C, 0xB49A78}},
    {"desert_rock", 0.06f, 0.05f, 480, {0xC29A6A, 0xAE8458}, 0xA69464, 0x9C7654, {0x8A9650, 0xB29C60, 0x9C9258, 0xA68C5C},
     {0.05f, 0, 0, 0.30f, 0.10f, 0.10f, 0.45f}, {0xDCC49A, 0xC9A880, 0xE9DCC2, 0xB8946E, 0xE8DFCE}, {0xC2AA84, 0x9C8468}},
    {"prairie", 0.88f, 0.12f, 450, {0x93954E, 0x7C8A46}, 0xB4A662, 0x8A7B62, {0xC9B25A, 0x7C9444, 0x8AA04A, 0xBFA85C},
     {0.85f, 0.05f, 0, 0, 0.10f, 0, 0}, {0xE6E0D0, 0xB25E48, 0xC9BC9E, 0x9AA8AC, 0x96604A}, {0x5E5A58, 0x74483A}},
    {"subtropical", 0.38f, 0.42f, 900, {0x7E944A, 0x688442}, 0xA69C5C, 0x8C8474, {0x8AA24C, 0x9CA854, 0xB8A660, 0x7E9446},
     {0.45f, 0.18f, 0, 0.27f, 0, 0, 0.10f}, {0xEDE4D0, 0xE3B994, 0xA9C6BE, 0xD98F72, 0xE2D096}, {0x8A5444, 0x9AA0A0}},
    {"highland", 0.35f, 0.20f, 470, {0x9A9458, 0x7E844C}, 0xB09C64, 0x84705C, {0xB8A25E, 0x8A944E, 0xA8985C, 0x7E8A4A},
     {0.25f, 0.15f, 0, 0, 0.20f, 0.20f, 0.20f}, {0xD2BC98, 0xBF9C78, 0xE2D6BE, 0xA88468, 0xE8DFCE}, {0x8C5A44, 0x9C8C78}},
    {"savanna", 0.15f, 0.14f, 900, {0xBDA05C, 0xA8904E}, 0xC9AC68, 0x94705A, {0xC2A65C, 0xA89A54, 0x8F9450, 0xB4945A},
     {0.05f, 0, 0, 0.08f, 0, 0.57f, 0.30f}, {0xDCC094, 0xC99C72, 0xE6D6B8, 0xB4866A, 0xE8DFCE}, {0xA8785A, 0xA89A84}},
};
// clang-format on

struct Builders {
    Architecture architecture;
    std::string_view countries;
};

constexpr Builders Countries[] = {
    {Architecture::Central, "Russia Romania Ukraine CzechRepublic Hungary Germany Belarus Poland"},
    {Architecture::Alpine, "Switzerland"},
    {Architecture::Gabled, "Holland Belgium England"},
    {Architecture::French, "France"},
    {Architecture::Southern, "Italy Spain Serbia Turkey Lebanon Israel"},
    {Architecture::American, "UnitedStates Canada"},
};

}  // namespace

const Biome& BiomeNamed(std::string_view name) {
    const Biome* biome = std::ranges::find(Biomes, name, &Biome::name);
    if (biome == std::end(Biomes)) throw std::runtime_error("terrain.csv: unknown biome " + std::string(name));
    return *biome;
}

Architecture ArchitectureOf(std::string_view country) {
    for (const Builders& builders : Countries) {
        if (builders.countries.find(country) != std::string_view::npos) return builders.architecture;
    }
    return Architecture::Oriental;
}

}  // namespace content::world
