// Marches through a layer of cloud once for each pixel of a panorama. A frame then reads one texel for a pixel of sky.
#include "content/bake/Recipe.h"
#include "engine/object/Jobs.h"
#include "engine/render/CloudPictures.h"
#include "engine/render/ImageData.h"
#include "engine/render/Noise.h"

namespace content {
namespace {

constexpr float CloudBase = 1400, CloudDepth = 1500;  // metres
constexpr int Steps = 64;
constexpr int StepsBetweenLooksAtSun = 2;

float Ramp(float from, float to, float value) { return glm::smoothstep(0.0f, 1.0f, (value - from) / (to - from)); }

/// A cube of noise that repeats.
class NoiseCube {
public:
    explicit NoiseCube(float (*valueAt)(Vec3)) : values(Side * Side * Side) {
        ParallelFor(Side, [&](int z) {
            for (int i = 0; i < Side * Side; ++i)
                values[z * Side * Side + i] = valueAt(Vec3(i % Side, i / Side, z) / float(Side));
        });
    }

    float At(Vec3 point) const {
        point = point * float(Side) + float(Side * 512);
        const glm::ivec3 low(point);
        const Vec3 share = point - Vec3(low);
        const auto alongX = [&](int y, int z) {
            const float* row = &values[((z & Last) * Side + (y & Last)) * Side];
            return glm::mix(row[low.x & Last], row[(low.x + 1) & Last], share.x);
        };
        const auto onPlane = [&](int z) { return glm::mix(alongX(low.y, z), alongX(low.y + 1, z), share.y); };
        return glm::mix(onPlane(low.z), onPlane(low.z + 1), share.z);
    }

private:
    static constexpr int Side = 64, Last = Side - 1;
    std::vector<float> values;
};

float Puffs(Vec3 point) {
    return 0.6f * TiledCells(point, 4, 7) + 0.28f * TiledCells(point, 8, 17) + 0.12f * TiledCells(point, 16, 27);
}

float Heaps(Vec3 point) {
    const float soft =
        0.55f * TiledNoise(point, 4, 1) + 0.28f * TiledNoise(point, 8, 2) + 0.17f * TiledNoise(point, 16, 3);
    return Clamp01((soft + Puffs(point)) * 0.95f - 0.42f);
}

class CloudLayer {
public:
    CloudLayer(const NoiseCube& heaps, const NoiseCube& puffs, float coverage)
        : heaps(heaps), puffs(puffs), coverage(coverage), flatness(InverseLerp(0.48f, 0.77f, coverage)) {}

    /// Light of the high sun, of the sky, of the low sun, and cover.
    Vec4 Pixel(Vec2 uv) const {
        const float side = (uv.x - 0.5f) * 2 * Pi, height = std::min(1.0f, uv.y * uv.y + 0.004f);
        const Vec3 direction = Toward(side, std::asin(height));
        const float bend = 1 / (height + 0.035f);  // the earth curves away: no endless layer at the horizon
        const float stepLength = std::min(CloudDepth * bend / Steps, 100.0f);
        const Vec2 phase(Phase(direction, highSun), Phase(direction, lowSun));
        const float jitter = glm::fract(52.98292f * glm::fract(uv.x * 137.44f + uv.y * 2.9886f));

        Vec3 light(0);
        Vec2 sunlight(0);
        float clear = 1;
        for (int step = 0, inCloud = 0; step < Steps && clear > 0.015f; ++step) {
            const float share = (float(step) + jitter) / Steps, up = CloudBase + CloudDepth * share;
            const Vec3 point(direction.x * up * bend, up, direction.z * up * bend);
            const float density = Density(point, true);
            if (density <= 0.001f) continue;

            if (inCloud++ % StepsBetweenLooksAtSun == 0)
                sunlight = Vec2(Sunlight(point, highSun), Sunlight(point, lowSun)) * phase;
            const float passes = std::exp(-density * stepLength * 0.014f);
            const Vec2 sun = sunlight * (1 - 0.35f * std::exp(-density * 4)) * 0.7f;
            light += clear * (1 - passes) * Vec3(sun.x, Lerp(0.24f, 0.42f, flatness) + 0.62f * std::sqrt(share), sun.y);
            clear *= passes;
        }
        const float cover = 1 - clear;
        return {cover > 0.002f ? light / cover : Vec3(0.35f, 0.7f, 0.35f),
                std::min(1.0f, cover * 1.015f) * Ramp(0, 0.13f, height)};
    }

private:
    static Vec3 Toward(float side, float height) {
        return {std::sin(side) * std::cos(height), std::sin(height), std::cos(side) * std::cos(height)};
    }
    static float Phase(Vec3 direction, Vec3 toSun) {
        return 0.55f + 0.9f * std::pow(std::max(glm::dot(direction, toSun), 0.0f), 6.0f);
    }

    float Density(Vec3 point, bool fine) const {
        const float height = (point.y - CloudBase) / CloudDepth;
        if (height > 1) return 0;
        // Small heaps sit on large ones, which lean over with the wind as they rise.
        const Vec3 leaning = point + Vec3(height * 300, 0, 0);
        const float large = heaps.At(leaning / Vec3(13000, 20000, 13000) + 0.21f);
        float density = glm::mix(large, heaps.At(leaning / 4600.0f + 0.37f), Lerp(0.36f, 0.55f, flatness)) -
                        (1 - coverage) * 1.15f + Lerp(0.175f, 0.11f, flatness) - 0.24f * height;
        if (density <= 0) return 0;
        density -= fine ? 0.24f - puffs.At(point / 1300.0f) * 0.17f - puffs.At(point / 400.0f) * 0.07f : 0.07f;
        const float shape = Ramp(0, 0.05f, height) * Ramp(1, 0.6f, height);
        return Clamp01(density * Lerp(11, 5, flatness)) * Lerp(shape, 1, flatness * 0.5f);
    }

    float Sunlight(Vec3 point, Vec3 toSun) const {
        float shading = 0;
        for (const float step : {1.0f, 2.0f, 3.0f})
            shading += Density(point + toSun * 110.0f * step * step, false) * (2 * step - 1) * 130;
        return std::exp(-shading * 0.0045f) * 0.85f + std::exp(-shading * 0.0011f) * Lerp(0.17f, 0.22f, flatness);
    }

    const NoiseCube &heaps, &puffs;
    float coverage, flatness;
    Vec3 highSun = Toward(0, Radians(45)), lowSun = Toward(0, Radians(8));
};

/// Takes out the grain of the steps. Colours count as far as they cover.
ImageData Smoothed(const ImageData& grainy) {
    ImageData smooth = grainy;
    ParallelFor(grainy.height, [&](int y) {
        for (int x = 0; x < grainy.width; ++x) {
            Vec4 sum(0);
            for (int i = 0; i < 9; ++i) {
                const glm::ivec2 aside(i % 3 - 1, i / 3 - 1);
                const Vec4 pixel = grainy.At((x + aside.x + grainy.width) % grainy.width,
                                             std::clamp(y + aside.y, 0, grainy.height - 1));
                sum += Vec4(Vec3(pixel), 1) * (pixel.a + 1e-4f) *
                       float((2 - std::abs(aside.x)) * (2 - std::abs(aside.y))) / 16.0f;
            }
            smooth.Set(x, y, {Vec3(sum) / sum.a, sum.a});
        }
    });
    return smooth;
}

void BakeClouds(Baking& baking) {
    const NoiseCube heaps(Heaps), puffs(Puffs);
    for (const CloudPicture& wanted : CloudPictures) {
        const CloudLayer layer(heaps, puffs, wanted.coverage);
        const int width = wanted.coverage < 0.5f ? 3072 : 1536;  // a closed sky has no sharp edges
        ImageData picture(width, width / 4);
        picture.repeats = true;
        picture.mipLevels = 1;
        picture.Paint([&layer](Vec2 uv) { return layer.Pixel(uv); });
        baking.Add(wanted.key, Smoothed(picture));
    }
}

}  // namespace

RECIPE({.pack = "clouds",
        .sources = {"content/sky/Clouds.cpp", "engine/render/CloudPictures.h", "engine/render/ImageData.cpp",
                    "engine/render/Noise.cpp"},
        .bake = BakeClouds});

}  // namespace content
