#include "content/sky/Reflections.h"

#include "content/sky/Weathers.h"
#include "engine/render/Noise.h"
#include "engine/render/Surroundings.h"

namespace content {
namespace {

/// 1 within `half` of the middle, with a soft edge.
float Band(float aside, float half, float edge = 0.012f) { return Clamp01((half - std::abs(aside)) / edge + 0.5f); }
float Turns(Vec3 direction) { return std::atan2(direction.x, direction.z) / (2 * Pi) + 0.5f; }
float Luck(float turns, int count, int seed) {
    return TiledNoise({std::floor(turns * float(count)) / float(count), 0, 0}, count, seed);
}

/// Outdoors the sky of the hour shows through; these add only dark outlines along the horizon, and lights at night.
Vec4 Skyline(Vec3 direction, int houses, float tallest, float lights) {
    const float turns = Turns(direction);
    const float top = 0.04f + tallest * std::pow(Luck(turns, houses, 3), 2.0f);
    const float solid = Band(direction.y - top / 2, top / 2 + 0.01f);
    const float lit = Luck(turns, 90, 5) > 0.72f ? Band(direction.y - top * Luck(turns, 90, 9), 0.012f) * lights : 0;
    return ReflectionPixel(Vec3(0.02f) + Vec3(6, 4, 1.8f) * lit, std::max(solid * 0.6f, std::min(lit, 1.0f)));
}

/// Where the direction meets a level ceiling one unit above the eye.
Vec2 OnCeiling(Vec3 direction) { return Vec2(direction.x, direction.z) / std::max(direction.y, 0.02f); }

Vec4 Garage(Vec3 direction) {
    const Vec2 ceiling = OnCeiling(direction);
    const Vec2 inBay = glm::fract(ceiling / Vec2(1.1f, 1.8f)) - 0.5f;
    const float tubes = direction.y > 0.3f ? Band(inBay.x, 0.035f, 0.03f) * Band(inBay.y, 0.33f, 0.03f) : 0;
    const float gate = Band(Turns(direction) - 0.5f, 0.07f, 0.004f) * Band(direction.y - 0.08f, 0.2f);
    const Vec3 room = direction.y > 0.3f ? Vec3(0.07f) : direction.y > -0.12f ? Vec3(0.22f, 0.23f, 0.24f) : Vec3(0.13f);
    return ReflectionPixel(room + Vec3(9, 8.8f, 8) * tubes + Vec3(0.9f, 1.0f, 1.2f) * gate);
}

/// A studio: long soft lights above, a bright band round the walls, and a dark floor.
Vec4 Showroom(Vec3 direction) {
    const Vec2 ceiling = OnCeiling(direction);
    const float softLights = Band(std::abs(ceiling.x) - 0.55f, 0.2f, 0.08f) * Band(ceiling.y, 1.3f, 0.1f);
    const float band =
        Band(direction.y - 0.16f, 0.035f, 0.03f) * Band(glm::fract(Turns(direction) * 6) - 0.5f, 0.38f, 0.04f);
    const Vec3 room = direction.y > 0 ? glm::mix(Vec3(0.30f, 0.33f, 0.38f), Vec3(0.08f), direction.y)
                                      : Vec3(0.10f + 0.08f * -direction.y);
    return ReflectionPixel(room + Vec3(6) * softLights + Vec3(3.5f, 3.1f, 2.6f) * band);
}

void Add(Baking& baking, std::string_view key, const std::function<Vec4(Vec3)>& seenToward) {
    ImageData picture(256, 256);
    picture.Paint([&](Vec2 uv) { return seenToward(ReflectionDirection(uv)); });
    baking.Add(key, picture);
}

}  // namespace

void AddReflections(Baking& baking) {
    Add(baking, ReflectionKey::Day, [](Vec3 direction) { return Skyline(direction, 70, 0.08f, 0); });
    Add(baking, ReflectionKey::Night, [](Vec3 direction) { return Skyline(direction, 70, 0.08f, 0.3f); });
    Add(baking, ReflectionKey::CityDay, [](Vec3 direction) { return Skyline(direction, 28, 0.22f, 0); });
    Add(baking, ReflectionKey::CityNight, [](Vec3 direction) { return Skyline(direction, 28, 0.22f, 1); });
    Add(baking, ReflectionKey::Garage, Garage);
    Add(baking, ReflectionKey::Showroom, Showroom);
}

}  // namespace content
