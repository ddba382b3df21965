#include "engine/render/Mood.h"

namespace engine {

Color ColorOfLight(Vec3 linear) {
    const auto encode = [](float c) { return c <= 0.0031308f ? c * 12.92f : 1.055f * std::pow(c, 1 / 2.4f) - 0.055f; };
    return {encode(linear.r), encode(linear.g), encode(linear.b)};
}

Mood Mood::Indoors() {
    Mood mood;
    mood.sun = Vec3(0);
    mood.zenith = {0.62f, 0.59f, 0.55f};
    mood.horizon = mood.glow = {0.52f, 0.5f, 0.48f};
    mood.land = {0.4f, 0.37f, 0.34f};
    mood.exposure = 0.75f;
    mood.cloudOpacity = mood.fog = 0;
    return mood;
}

Vec3 Mood::ToSun() const {
    const float height = Radians(sunHeight), side = Radians(sunSide);
    return {std::sin(side) * std::cos(height), std::sin(height), std::cos(side) * std::cos(height)};
}

Vec3 Mood::AmbientUp() const { return (glm::mix(horizon, zenith, 0.5f) * 1.45f + sun * 0.04f) * ambient; }

Vec3 Mood::AmbientDown() const {
    if (flatAmbient) return AmbientUp();
    const Vec3 bounce = glm::mix(land, Vec3(glm::dot(land, Vec3(0.33f))), 0.5f);
    return bounce * (sun * std::max(ToSun().y, 0.0f) + AmbientUp()) * 0.6f + AmbientUp() * 0.22f;
}

Vec3 Mood::OnScreen(Vec3 light) const {
    const Vec3 exposed = light * exposure;
    const Vec3 film = exposed * (2.51f * exposed + 0.03f) / (exposed * (2.43f * exposed + 0.59f) + 0.14f);
    return glm::pow(glm::clamp(film, 0.0f, 1.0f), Vec3(1 / 2.2f));
}

}  // namespace engine
