#include "game/world/traffic/RoadUser.h"

namespace game {
namespace {

constexpr float Storey = 4.5f;  // metres of height from which two things pass each other

}  // namespace

float Footprint::DistanceTo(Vec3 point) const {
    const Vec3 offset = point - middle;
    const Vec2 beyond(std::abs(glm::dot(offset, Right())) - halfWidth, std::abs(glm::dot(offset, ahead)) - halfLength);
    const float distance = glm::length(glm::max(beyond, 0.0f));
    return std::abs(offset.y) > Storey ? std::max(distance, Storey) : distance;
}

bool Footprint::Overlaps(const Footprint& other, float margin) const {
    const Vec3 offset = other.middle - middle;
    const auto reachOf = [](const Footprint& print, Vec3 axis) {
        return print.halfWidth * std::abs(glm::dot(print.Right(), axis)) +
               print.halfLength * std::abs(glm::dot(print.ahead, axis));
    };
    const auto meetAlong = [&](Vec3 axis) {
        return std::abs(glm::dot(offset, axis)) < reachOf(*this, axis) + reachOf(other, axis) + margin;
    };
    return std::abs(offset.y) < Storey && meetAlong(ahead) && meetAlong(Right()) && meetAlong(other.ahead) &&
           meetAlong(other.Right());
}

}  // namespace game
