// A vinyl wraps the whole truck, so each brings its own ground colour. `along` runs from the nose (0) to the back of
// the cab (1), and on over skirts and mudguards.
#include <array>

#include "content/fleet/Palette.h"
#include "content/fleet/parts/Parts.h"
#include "content/fleet/trucks/TruckLayout.h"

namespace content {
using namespace palette;
namespace {

bool Between(float value, float low, float high) { return value >= low && value < high; }

uint32_t Band(float along, float height) {
    const float rise = height - 1.3f * Smooth(0.62f, 0.9f, along);
    if (Between(rise, 1.24f, 1.37f)) return 0x6B2D1E;
    if (Between(rise, 1.39f, 1.52f)) return HouseOrange;
    return Between(rise, 1.54f, 1.67f) ? 0xF2B030 : HouseCream;
}

uint32_t Sweep(float along, float height) {
    const float above = height - (0.72f + 2.9f * along * along * along);
    if (Between(above, 0, 0.06f + along * 0.5f)) return HouseCream;
    if (Between(above, -0.08f - along * 0.2f, -0.04f)) return HouseOrange;
    return above > 0 ? 0x17606E : HousePetrol;
}

uint32_t Skirt(float along, float height) {
    const float above = height - (1.17f + 0.62f * along);
    if (Between(above, 0.05f, 0.1f)) return 0xC8201A;
    return above < 0 ? 0x17306B : 0xC9CED4;
}

uint32_t Cap(float along, float height) {
    const float above = height - (2.82f - 0.9f * Smooth(0.55f, 1, along));
    if (Between(above, -0.09f, -0.04f) || Between(height, 1.22f, 1.27f)) return 0xE6B84A;
    return above > 0 ? HouseCream : 0x9C1620;
}

uint32_t Slashes(float along, float height) {
    const float slant = along - height * 0.13f;
    for (float i : {0.f, 1.f, 2.f, 3.f})
        if (Between(slant, 0.2f + i * 0.13f, 0.29f + i * 0.11f)) return i == 1 ? 0xF0F0EC : 0x8FD42A;
    return 0x1C1F23;
}

uint32_t Chevrons(float along, float height) {
    const float off = std::abs(height - 1.4f);
    if (Between(off, 0.42f, 0.46f) || height > 3.3f) return 0x17191C;
    return off < 0.38f && along > 0.16f && glm::fract((along - off * 0.3f) * 6) < 0.5f ? 0x17191C : 0xF2B814;
}

uint32_t Chequers(float along, float height) {
    const vec2 grid((along - height * 0.06f) * 15, height * 5.2f);
    const vec2 cell = glm::floor(grid);
    const vec2 off = glm::abs(grid - cell - 0.5f);
    const float size = Smooth(2, 9, cell.x) * 0.5f;
    if (std::max(off.x, off.y) >= size) return 0xC8201A;
    return int(cell.x + cell.y) % 2 ? 0x17191C : 0xF0F0EC;
}

uint32_t Flames(float along, float height) {
    const float wavy = height - along * 0.5f + 0.07f * std::sin(along * 17 + height * 2);
    const float tongue = 1 - std::abs(std::sin(wavy * 8.5f));
    const float reach = (0.3f + 0.52f * std::pow(tongue, 1.6f)) * (1 - Smooth(1.5f, 2.2f, wavy));
    const float share = along / std::max(reach, 1e-4f);
    if (share > 1) return 0x1B1424;
    return share > 0.82f ? 0xD02814 : share > 0.5f ? 0xF07414 : 0xFFC21E;
}

}  // namespace

vec3 VinylColor(int number, vec2 uv) {
    constexpr std::array Vinyls{Band, Sweep, Skirt, Cap, Slashes, Chevrons, Chequers, Flames};
    return Hex(Vinyls.at(size_t(number))(uv.x * VinylLength, (1 - uv.y) * 4));
}

}  // namespace content
