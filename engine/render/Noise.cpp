#include "engine/render/Noise.h"

namespace engine {
namespace {

float AtCorner(glm::ivec3 corner, int period, int seed) {
    const glm::uvec3 wrapped((corner % period + period) % period);
    uint32_t bits =
        wrapped.x * 374761393u + wrapped.y * 668265263u + wrapped.z * 2147483u + uint32_t(seed) * 974634777u;
    bits = (bits ^ bits >> 16) * 0x7FEB352Du;
    bits = (bits ^ bits >> 15) * 0x846CA68Bu;
    return float((bits ^ bits >> 16) >> 8) / float(1 << 24);
}

}  // namespace

float TiledNoise(Vec3 point, int period, int seed) {
    point *= float(period);
    const glm::ivec3 low(glm::floor(point));
    const Vec3 share = glm::smoothstep(Vec3(0), Vec3(1), point - Vec3(low));
    const auto alongX = [&](int y, int z) {
        return Lerp(AtCorner(low + glm::ivec3(0, y, z), period, seed),
                    AtCorner(low + glm::ivec3(1, y, z), period, seed), share.x);
    };
    const auto onPlane = [&](int z) { return Lerp(alongX(0, z), alongX(1, z), share.y); };
    return share.z == 0 ? onPlane(0) : Lerp(onPlane(0), onPlane(1), share.z);
}

float TiledCells(Vec3 point, int period, int seed) {
    point *= float(period);
    float nearest = 1;
    for (int i = 0; i < 27; ++i) {
        const glm::ivec3 cell = glm::ivec3(glm::floor(point)) + glm::ivec3(i % 3, i / 3 % 3, i / 9) - 1;
        const Vec3 middle(AtCorner(cell, period, seed), AtCorner(cell, period, seed + 1),
                          AtCorner(cell, period, seed + 2));
        nearest = std::min(nearest, glm::distance(point, Vec3(cell) + middle));
    }
    return 1 - nearest;
}

}  // namespace engine
