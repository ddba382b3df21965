#include "engine/render/landscape/Parcel.h"

namespace engine {

Parcel Parcel::At(Vec2 point) {
    const Vec2 size(230, 140), swapped(point.y, point.x);
    point += 26.0f * glm::sin(swapped / Vec2(410, 530)) + 9.0f * glm::sin(swapped / Vec2(97, 121));
    Vec2 turned = Vec2(point.x * 0.921f + point.y * 0.389f, point.y * 0.921f - point.x * 0.389f) / size;
    turned.x += glm::fract(std::floor(turned.y) * 0.61803f) * 3;
    const Vec2 index = glm::floor(turned), inside = turned - index, toBorder = glm::min(inside, 1.0f - inside) * size;
    return {std::min(toBorder.x, toBorder.y),
            glm::fract(glm::fract(glm::dot(index, Vec2(0.7548777f, 0.5698403f))) * 97.31f)};
}

}  // namespace engine
