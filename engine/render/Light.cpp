#include "engine/render/Light.h"

#include "engine/render/Rendering.h"

namespace engine {
namespace {

struct Ghost {
    float along;  // 1 at the sun, 0 in the middle of the picture
    float size;
    Vec3 color;
};

constexpr Ghost Ghosts[] = {{0.55f, 0.10f, {0.05f, 0.04f, 0.02f}},
                            {0.20f, 0.05f, {0.03f, 0.06f, 0.04f}},
                            {-0.25f, 0.16f, {0.02f, 0.03f, 0.05f}},
                            {-0.60f, 0.08f, {0.06f, 0.03f, 0.03f}},
                            {-0.95f, 0.26f, {0.02f, 0.02f, 0.04f}}};

}  // namespace

REGISTER_COMPONENT(Light);
REGISTER_COMPONENT(LensFlare);
REGISTER_COMPONENT(LightCone);

void Light::Enabled() {
    Drawable::Enabled();
    Service<Rendering>().Live<Light>().push_back(this);
}

void Light::Disabled() {
    Drawable::Disabled();
    std::erase(Service<Rendering>().Live<Light>(), this);
}

bool Light::TakesPartIn(const View& view, DrawList::Options&) const {
    return kind != LightKind::Directional && view.kind != View::Kind::Shadow;
}

void Light::Collect(const View& view, DrawList& list) {
    const float cone = kind == LightKind::Spot ? std::cos(Radians(spotAngle) / 2) : Lamp().cone;
    const float share = Lerp(onlyAtNight ? 0 : shareByDay, 1, view.night * view.night);
    list.AddLamp({Owner().Position(), Owner().Forward(), Radiance() * share, range, cone, layers, share});
}

void LensFlare::Enabled() {
    Drawable::Enabled();
    Service<Rendering>().Live<LensFlare>().push_back(this);
}

void LensFlare::Disabled() {
    Drawable::Disabled();
    std::erase(Service<Rendering>().Live<LensFlare>(), this);
}

Vec3 LensFlare::PlaceIn(const View& view) const {
    return distant ? view.eye - Owner().Forward() * (view.farClip * 0.9f) : Owner().Position();
}

float LensFlare::StrengthIn(const View& view) const {
    constexpr float VeiledSun = 2, BareSun = 4;  // intensities: behind clouds it makes no flare
    float strength = brightness * color.a * (onlyAtNight ? view.night : 1);
    if (const Light* sun = distant ? Owner().GetInParents<Light>() : nullptr)
        strength *= InverseLerp(VeiledSun, BareSun, sun->intensity);
    if (!distant && openAngle < 360) {
        const float aside = Angle(Owner().Forward(), view.eye - Owner().Position());
        strength *= InverseLerp(openAngle / 2, openAngle / 3, aside);
    }
    return strength;
}

// The screen's own picture gets its flares later, when it is known which of them are hidden.
void LensFlare::Collect(const View& view, DrawList& list) {
    if (!distant && (!view.onScreen || view.kind == View::Kind::Mirror)) AddSprites(view, list, 1);
}

void LensFlare::AddSprites(const View& view, DrawList& list, float seenShare) const {
    const float strength = StrengthIn(view) * seenShare;
    if (!distant) {
        // By day a lamp's halo drowns in the light around it.
        list.AddGlow(Owner().Position(), size, Vec3(color.Rgba()), strength * std::max(0.3f, view.night));
    } else if (strength > 0.01f) {
        AddSunFlare(view, list, strength);
    }
}

// All of it lies on a plane just before the eye, over everything else.
void LensFlare::AddSunFlare(const View& view, DrawList& list, float strength) const {
    const Vec3 toSun = -Owner().Forward();
    const float ahead = glm::dot(toSun, view.forward);
    if (ahead < 0.3f) return;

    constexpr float PlaneDistance = 2;
    const Vec3 middle = view.eye + view.forward * PlaneDistance;
    const Vec3 sun = view.eye + toSun * (PlaneDistance / ahead);
    const Vec3 tint = Vec3(color.Rgba()) * strength * InverseLerp(0.3f, 0.8f, ahead);
    list.BeginSprites(middle, nullptr, true);
    list.AddBillboard({sun, size, Vec4(tint * 0.28f, 0), 7});
    for (const Ghost& ghost : Ghosts)
        list.AddBillboard(
            {glm::mix(middle, sun, ghost.along), ghost.size * size * 1.5f, Vec4(ghost.color * tint, 0), 0.4f});
}

void LightCone::Created() {
    shadows = ShadowCasting::Off;
    if (materials.empty()) materials.push_back(MakeMaterial("LightCone"));
}

void LightCone::Collect(const View& view, DrawList& list) {
    if (!view.Sees(Owner().Position() + Owner().Forward() * (length / 2), length)) return;
    const float radius = length * std::tan(Radians(angle) / 2);
    const Instance beam(Compose(Owner().Position(), Owner().Rotation(), {radius, radius, length}));
    list.Add(Service<Rendering>().ConeMesh(), 0, materials, {&beam, 1});
}

}  // namespace engine
