#include "engine/render/Surroundings.h"

namespace engine {

Vec3 ReflectionDirection(Vec2 uv) {
    Vec2 point = uv * 2.0f - 1.0f;
    const float up = 1 - std::abs(point.x) - std::abs(point.y);
    if (up < 0) point = (1.0f - glm::abs(Vec2(point.y, point.x))) * glm::sign(point);
    return glm::normalize(Vec3(point.x, up, point.y));
}

Vec4 ReflectionPixel(Vec3 light, float alpha) { return {glm::sqrt(light / (1.0f + light)), alpha}; }

}  // namespace engine
