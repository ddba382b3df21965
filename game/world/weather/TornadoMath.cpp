#include "game/world/weather/TornadoMath.h"

namespace game::TornadoMath {

float CalculateProgress(Vec3 from, Vec3 to, Vec3 current) {
    const Vec3 way = to - from;
    return way == Vec3(0) ? 0 : glm::dot(way, current - from) / glm::dot(way, way);
}

Vec3 CheckRadius(Vec3 position, Vec3 centre, float radius) {
    const Vec3 level = ProjectOnPlane(position, Axis::Up), outwards = ProjectOnPlane(position - centre, Axis::Up);
    return level + Normalise(outwards) * std::max(0.0f, radius - glm::length(outwards));
}

float GetAngle(float x, float y) { return Repeat(Degrees(std::atan2(y, x)), 360); }

Vec3 GetParticlePos(Vec3 centre, float angle, float radius, float rotationSpeed) {
    const float turned = Radians(angle + rotationSpeed * Time::Delta());
    return {centre.x + radius * std::cos(turned), 0, centre.z + radius * std::sin(turned)};
}

void ReadPositions(const ChainLinks& links, std::vector<Vec3>& positions) {
    positions.resize(links.size());
    std::ranges::transform(links, positions.begin(), [](const Ref<Object>& link) { return link->Position(); });
}

size_t FindIndex(std::span<const Vec3> skeleton, Vec3 position) {
    const auto nearest =
        std::ranges::min_element(skeleton, {}, [&](Vec3 piece) { return std::abs(piece.y - position.y); });
    const size_t index = nearest - skeleton.begin();
    return index > 0 && position.y < nearest->y ? index - 1 : index;
}

Vec3 AxisPoint(std::span<const Vec3> skeleton, size_t piece, Vec3 position) {
    if (piece + 1 == skeleton.size()) return skeleton[piece];
    const Vec3 from = skeleton[piece], to = skeleton[piece + 1];
    return glm::mix(from, to, CalculateProgress(from, to, position));
}

}  // namespace game::TornadoMath
