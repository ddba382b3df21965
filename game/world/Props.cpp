#include "game/world/Props.h"

#include "engine/render/Camera.h"
#include "engine/render/Shapes.h"
#include "game/vehicle/Circumstances.h"
#include "game/vehicle/physics/MTC_CarControllerV3.h"

namespace game {

REGISTER_COMPONENT(BasicTurner);
REGISTER_COMPONENT(RigidbodyRotator);
REGISTER_COMPONENT(SpeedBooster);
REGISTER_COMPONENT(ParkHereRotation);
REGISTER_COMPONENT(InstantiatorAwake);
REGISTER_COMPONENT(TimedDestroyer);
REGISTER_COMPONENT(TimedDestroyerMultiple);
REGISTER_COMPONENT(LavOffsetAnimation);
REGISTER_COMPONENT(MeshShadowEditor);
REGISTER_COMPONENT(MakeCubeGenerator);

void RigidbodyRotator::Physics() {
    if (rb) rb->Owner().SetRotation(rb->Rotation() * Euler(velocity * 0.7f * Time::PhysicsStep));
}

void SpeedBooster::Physics() {
    constexpr float Newtons = 50000;
    if (carRigidbody) carRigidbody->AddRelativeForce(Axis::Forward * Newtons);
}

void ParkHereRotation::Frame() {
    const MTC_CarControllerV3* truck = PlayerTruck();
    if (!truck || !parkText || !Camera::Main()) return;
    parkText->LookAt(truck->Owner().Position());
    parkText->SetWorldEuler({0, parkText->WorldEuler().y + 180, 0});
}

void InstantiatorAwake::Created() {
    if (prefab && !IsOnlineMission()) InstantiateNow(prefab.Key(), {Owner().Position(), Owner().Rotation(), Owner()});
}

void TimedDestroyer::Created() {
    After(time, [this] { Destroy(Owner()); });
}

void LavOffsetAnimation::Enabled() {
    constexpr float Seconds = 4000;
    if (!LavMaterial) return;
    const auto show = [this](Vec2 offset) { LavMaterial->SetTextureOffset(Property::MainTex, offset); };
    show(Vec2(0));
    tween_lav = AnimateBetween(*this, Vec2(0), OffsetEndValue, Seconds, show).Loops(Tween::Endless);
}

void MeshShadowEditor::EditRenderers() const {
    Owner().ForEachInChildren<MeshRenderer>([this](MeshRenderer& renderer) {
        if (editCastingShadows) renderer.shadows = castShadows ? ShadowCasting::On : ShadowCasting::Off;
        if (editReceivingShadows) renderer.receivesShadows = receiveShadows;
    });
}

void MeshShadowEditor::Created() {
    if (!callManually && !useStart) EditRenderers();
}

void MeshShadowEditor::Started() {
    if (!callManually && useStart) EditRenderers();
}

void MakeCubeGenerator::Started() {
    const MeshRenderer* own = Owner().Get<MeshRenderer>();
    if (!own || !own->mesh) return;
    const Vec3 size = own->mesh->LocalBounds().Size();
    AddShape(nullptr, FloorMesh(Vec2(10)), Vec3(0));
    AddShape(nullptr, BoxMesh(size), Owner().Position() + Axis::Up * (size.y / 2));
}

}  // namespace game
