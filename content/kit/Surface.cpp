#include "content/kit/Surface.h"

namespace content {

vec3 Surface::Normal(vec2 p) const {
    constexpr float Step = 0.004f;
    const vec3 right = at(p + vec2(Step, 0)) - at(p - vec2(Step, 0));
    const vec3 up = at(p + vec2(0, Step)) - at(p - vec2(0, Step));
    const vec3 normal = glm::cross(up, right);
    const float length = glm::length(normal);
    return length > 1e-12f ? normal / length * side : vec3(0, 1, 0);
}

Surface Flat(vec3 origin, vec3 right, vec3 up) {
    return {[=](vec2 p) { return origin + right * p.x + up * p.y; }};
}

Surface Facing(vec3 origin, vec3 normal) {
    normal = glm::normalize(normal);
    const vec3 roughlyUp = std::abs(normal.y) > 0.999f ? vec3(0, 0, 1) : vec3(0, 1, 0);
    const vec3 right = glm::normalize(glm::cross(normal, roughlyUp));
    return Flat(origin, right, glm::cross(right, normal));
}

Surface Lift(const Surface& surface, float by) {
    return {[=](vec2 p) { return surface.Above(p, by); }, surface.side};
}

Surface Reversed(const Surface& surface) { return {surface.at, -surface.side}; }

}  // namespace content
