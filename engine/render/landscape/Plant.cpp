#include "engine/render/landscape/Plant.h"

namespace engine {
namespace {

constexpr Vec3 CoolShade(0.74f, 0.82f, 0.86f), WarmShade(1.12f, 1.04f, 0.9f);

Mat4 Pose(Vec3 right, Vec3 up, Vec3 ahead, Vec3 foot) {
    return {Vec4(right, 0), Vec4(up, 0), Vec4(ahead, 0), Vec4(foot, 1)};
}

/// What the shaders of plants read of an instance's last number.
float LeavesOf(Greenery tile, bool isTall, float share) {
    return float(tile) + (isTall ? 0.5f : 0) + 0.49f * (1 - std::min(share, 1.0f));
}

}  // namespace

float LuckAt(Vec2 place, uint32_t question) {
    uint32_t mixed =
        uint32_t(int(place.x * 4)) * 374761393u + uint32_t(int(place.y * 4)) * 668265263u + question * 974634777u;
    mixed = (mixed ^ (mixed >> 13)) * 1274126177u;
    return float((mixed ^ (mixed >> 16)) & 0xFFFF) / 0x10000;
}

Plant::Plant(const PlantKind& plantKind, Vec3 position, Vec2 growth) : kind(&plantKind), foot(position) {
    const Vec2 place(foot.x, foot.z);
    const float turn = 2 * Pi * LuckAt(place, 3);
    const float variety = kind->model == PlantKind::NoModel ? 0.45f : 1;  // tufts have to melt into their ground
    size = kind->stretch * growth * Vec2(0.85f + 0.3f * LuckAt(place, 1), 1);
    radius = glm::length(size * kind->card.size) / 2;
    ahead = {std::sin(turn), std::cos(turn)};
    tint = kind->tint * glm::mix(CoolShade, WarmShade, LuckAt(place, 2) * variety + (1 - variety) * 0.65f);
    accent = kind->accent;
}

Instance Plant::AsModel(float grown, float leaves) const {
    constexpr float Tall = 3;  // metres: it can hide a truck
    const float height = size.y * kind->card.size.y;
    const Vec2 level = ahead * size.x * grown;
    return Instance(Pose({level.y, 0, -level.x}, Axis::Up * size.y * grown, {level.x, 0, level.y}, foot), tint, accent,
                    kind->snow, LeavesOf(kind->leaves, height > Tall, leaves));
}

PlantCard Plant::AsCard() const {
    const float mirrored = ahead.x < 0 ? -1 : 1;
    return {.foot = foot,
            .seenTo = kind->seenTo,
            .size = size * kind->card.size * Vec2(mirrored, 1),
            .from = kind->card.from,
            .shadowTo = kind->card.throwsShadow ? ShadowTo() : 0,
            .leaves = tint * kind->card.colour,
            .snow = kind->snow,
            .accent = accent,
            .tile = float(kind->card.tile)};
}

float Plant::ShadowTo() const {
    constexpr float Smallest = 0.7f;  // radius
    return IsTuft() || radius < Smallest ? 0 : std::min(kind->card.from, kind->seenTo);
}

}  // namespace engine
