#include "engine/render/cameras/OrbitCamera.h"

namespace engine {
namespace {

/// The parabola through the three at 1, 0.5 and 0.
template <class T>
T ThroughRings(const T& top, const T& middle, const T& bottom, float up) {
    // From the middle, so that equal points far from the origin stay exactly what they are.
    return middle + (top - middle) * (up * (2 * up - 1)) + (bottom - middle) * ((1 - up) * (1 - 2 * up));
}

}  // namespace

REGISTER_COMPONENT(OrbitCamera);

std::optional<Vec3> OrbitCamera::Place() {
    horizontal.value += horizontal.input * horizontal.maxSpeed * Time::Delta();
    if (std::abs(horizontal.value) > 180) horizontal.value = DeltaAngle(0, horizontal.value);
    vertical.value = Clamp01(vertical.value + vertical.input * vertical.maxSpeed * Time::Delta());
    if (!follow) return std::nullopt;

    const auto on = [](const Ring& ring) { return Vec3(0, ring.height, -ring.radius); };
    const Vec3 behind = ThroughRings(on(rings[0]), on(rings[1]), on(rings[2]), vertical.value);
    return follow->Position() + follow->Rotation() * centre +
           AxesOf(*follow, binding) * Euler(0, horizontal.value, 0) * behind;
}

std::optional<Vec3> OrbitCamera::Aim() const {
    Vec3 points[3];
    for (int i = 0; i < 3; ++i) {
        const Ref<Object>& target = rings[i].lookAt ? rings[i].lookAt : lookAt;
        if (!target) return std::nullopt;
        points[i] = target->Position() + target->Rotation() * lookOffset;
    }
    return ThroughRings(points[0], points[1], points[2], vertical.value);
}

}  // namespace engine
