#include "game/vehicle/lights/Lamps.h"

#include "engine/render/Renderer.h"
#include "game/world/EnvironmentManagerGame.h"

namespace game {

REGISTER_COMPONENT(GroundGlow);

void GroundGlow::FrameEnd() {
    const auto& environment = EnvironmentManagerGame::Instance;
    const float night = environment && environment->skyMain ? environment->skyMain->CurrentMood().night : 1;
    Owner().Get<Renderer>()->OwnMaterial().SetFloat(Property::Intensity, strength * night);
}

}  // namespace game

namespace game::lamps {

void Show(const Ref<Object>& part, bool shown) {
    if (part) part->SetActive(shown);
}

void Show(std::span<const Ref<Object>> parts, bool shown) {
    for (const Ref<Object>& part : parts) Show(part, shown);
}

void SetAlpha(const Ref<Object>& part, float alpha) {
    Renderer* renderer = part ? part->Get<Renderer>() : nullptr;
    if (!renderer) return;
    Material& material = renderer->OwnMaterial();
    material.SetColor(Property::Color, material.GetColor(Property::Color).WithAlpha(alpha));
}

void AddHalo(const View& view, DrawList& list, Vec3 lamp, Vec3 facing, Vec3 color, float radius, float strength) {
    constexpr float Growth = 0.012f;  // a metre, so that a far lamp is still a point of light
    const Vec3 toEye = view.eye - lamp;
    const float distance = glm::length(toEye);
    const float towardsEye = InverseLerp(-0.15f, 0.45f, glm::dot(toEye, facing) / std::max(distance, 1.0f));
    list.AddGlow(lamp, radius * (1 + distance * Growth), color, strength * towardsEye);
}

Tween Pulse(TweenTarget target, std::function<void(float)> show) {
    constexpr float Seconds = 0.3f;  // each way
    show(0);
    return AnimateBetween(target, 0.0f, 1.0f, Seconds, std::move(show))
        .Eased(Ease::InOutCubic)
        .Loops(Tween::Endless, LoopKind::YoYo);
}

}  // namespace game::lamps
