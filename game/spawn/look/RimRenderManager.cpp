#include "game/spawn/look/RimRenderManager.h"

#include "content/tables/Layers.h"
#include "engine/render/Camera.h"
#include "engine/render/Shapes.h"
#include "game/cameras/QualityManager.h"
#include "game/core/events/Spawn.h"
#include "game/spawn/look/TruckWheels.h"

namespace game {

namespace Layer = content::Layer;

REGISTER_COMPONENT(RimRenderManager);

namespace {

constexpr int PicturePixels = 512;
constexpr float PictureSide = 0.8f;      // m
constexpr float PictureOffset = 0.165f;  // m from the wheel's middle
constexpr float CameraDistance = 2;      // m

/// Upright for an eye that looks at the wheel from that side.
Quat SeenFrom(float side) { return Euler(0, -90 * side, 0); }

Handle<Texture> Photograph(Object& leftWheel) {
    Object& eye = Object::CreateInactive("renderCamera", &leftWheel);
    eye.SetLocalPose({-CameraDistance, 0, 0}, SeenFrom(-1));
    Camera& camera = eye.Add<Camera>();
    camera.orthographic = true;
    camera.orthographicSize = PictureSide / 2;
    camera.farClip = CameraDistance + PictureSide / 2;  // not as far as the other wheel of the axle
    camera.layers = MaskOf(Layer::Rim);
    camera.clear = Clear::Color;
    camera.background = {0, 0, 0, 0};
    camera.shadows = camera.fog = false;

    const auto picture = std::make_shared<RenderTexture>(PicturePixels, PicturePixels, Refresh::WhenAsked);
    camera.RenderNow(*picture);
    Destroy(eye);
    return AsTexture(picture);
}

MeshRenderer& Replace(Object& wheel, float side) {
    for (Object* part : wheel.Children())
        if (part->Layer() == Layer::Rim || part->Layer() == Layer::Default) part->SetActive(false);
    MeshRenderer& plane = AddShape(&wheel, QuadMesh(Vec2(PictureSide)), {side * PictureOffset, 0, 0}, "UnlitAlpha");
    plane.Owner().name = "RimPicture";
    plane.Owner().SetLocalRotation(SeenFrom(side));
    plane.shadows = ShadowCasting::Off;
    return plane;
}

/// They share mesh and material, and so make one draw.
void ReplaceAxles(std::span<Object* const> wheels) {
    const Handle<Texture> picture = Photograph(*wheels[0]);
    const MeshRenderer& first = Replace(*wheels[0], -1);
    first.SharedMaterial()->SetTexture("_MainTex", picture);
    for (size_t i = 1; i < wheels.size(); ++i) {
        MeshRenderer& plane = Replace(*wheels[i], i % 2 == 0 ? -1 : 1);
        plane.mesh = first.mesh;
        plane.materials = first.materials;
    }
}

}  // namespace

void RimRenderManager::Enabled() { Listen<&RimRenderManager::GameTruckSpawned>(Vant::Events::Spawn::GameTruckSpawned); }

void RimRenderManager::GameTruckSpawned(const Shared<TruckPool>& truck) {
    if (QualityManager::GetQuality() == QualityType::Low) SetRenderAsync(*truck);
}

void RimRenderManager::SetRenderAsync(const TruckPool& tp) {
    if (!tp.MTC || !Owner().IsActiveInHierarchy()) return;
    const std::vector<Object*> wheels = WheelsOf(*tp.MTC);
    ReplaceAxles(std::span(wheels).first(FrontWheelCount));
    ReplaceAxles(std::span(wheels).subspan(FrontWheelCount));
}

}  // namespace game
