#include "engine/render/GroundPictures.h"

#include "engine/render/Noise.h"

namespace engine {
namespace {

/// As strong in its finest specks as in its patches.
float Grain(Vec2 uv) {
    float sum = 0.5f;
    for (const int period : {32, 64, 128, 256})
        sum += (TiledNoise(Vec3(uv, 0), period, period) - 0.5f) * (period == 32 ? 0.3f : 0.5f);
    return sum;
}

struct Facet {
    Vec2 luck;
    float toCrack;  // in widths of a facet
};

Facet FacetAt(Vec2 uv, int period) {
    const auto luckOf = [period](Vec2 cell, int seed) {
        const Vec3 corner(cell / float(period), 0);
        return Vec2(TiledNoise(corner, period, seed), TiledNoise(corner, period, seed + 1));
    };
    const Vec2 point = uv * float(period);
    Vec2 nearestCell(0);
    float nearest = 9, second = 9;
    for (int i = 0; i < 9; ++i) {
        const Vec2 cell = glm::floor(point) + Vec2(i % 3 - 1, i / 3 - 1);
        const float away = glm::distance(point, cell + luckOf(cell, 1));
        second = std::min(second, std::max(away, nearest));
        if (away < nearest) nearestCell = cell;
        nearest = std::min(nearest, away);
    }
    return {luckOf(nearestCell, 3), second - nearest};
}

/// Flat faces that break into smaller ones, with cracks between some.
Vec3 Rock(Vec2 uv) {
    const auto noise = [uv](int period, int seed) { return TiledNoise(Vec3(uv, 0), period, seed) - 0.5f; };
    const Vec2 bent = uv + 0.05f * Vec2(noise(8, 1), noise(8, 2)) + 0.014f * Vec2(noise(32, 3), noise(32, 4));
    Vec2 tilt(0);
    float shade = 0.58f, weight = 0.5f;
    for (const int period : {5, 13, 31}) {
        const Facet facet = FacetAt(bent, period);
        const float cracked = glm::smoothstep(-0.15f, 0.3f, noise(8, period));
        tilt += (facet.luck - 0.5f) * weight;
        shade += weight * (0.3f * (facet.luck.x - facet.luck.y) -
                           0.6f * cracked * (1 - glm::smoothstep(0.0f, 0.16f, facet.toCrack)));
        weight *= 0.75f;
    }
    return {shade + 0.16f * noise(64, 5), 0.5f + tilt};
}

}  // namespace

ImageData GrainPicture() {
    ImageData image(256, 256, 4);
    image.repeats = true;
    image.Paint([](Vec2 uv) { return Vec4(Grain(uv), Rock(uv)); });
    return image;
}

}  // namespace engine
