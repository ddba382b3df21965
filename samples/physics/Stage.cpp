#include "samples/physics/Stage.h"

#include "engine/device/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Shapes.h"
#include "engine/render/Sky.h"

namespace samples {
namespace {

/// Keeps its object where the wheel above it is seen.
class Tyre final : public Component {
    void FrameEnd() override {
        const Wheel& wheel = *Owner().GetInParents<Wheel>();
        Owner().SetPose(wheel.HubPosition(), wheel.HubRotation());
    }
};

}  // namespace

Object& BuildStage() {
    constexpr float Width = 4000;
    Object::Create("Sky").Add<Sky>();
    BoxCollider& floor = AddShape(nullptr, FloorMesh(Vec2(Width), Color::Hex(0x77787A), Made::Wall), {}, "Ground")
                             .Owner()
                             .Add<BoxCollider>();
    floor.size = {Width, 2, Width};
    floor.center.y = -1;
    return Object::Create("Camera").Add<Camera>().Owner();
}

Object& AddBlock(Vec3 middle, Vec3 size, Color color, Vec3 euler) {
    Object& block = AddShape(nullptr, BoxMesh(size, color), middle).Owner();
    block.SetLocalEuler(euler);
    block.Add<BoxCollider>().size = size;
    return block;
}

void ShowRig(PlainRig& rig) {
    for (const BoxCollider* box : rig.Owner().GetAllInChildren<BoxCollider>()) {
        const Color paint = Color::Hex(box->AttachedBody() == rig.truck.Get() ? 0xE2571E : 0xE8E2D2);
        AddShape(&box->Owner(), BoxMesh(box->size, paint, Made::Plastic), box->center);
    }
    for (const Ref<Wheel>& wheel : rig.wheels) {
        Object& tyre =
            AddShape(&wheel->Owner(), CylinderMesh(wheel->radius, 0.34f, Color::Hex(0x17191C), Made::Rubber)).Owner();
        AddShape(&tyre, BoxMesh({0.36f, 0.7f, 0.14f}, Color::Hex(0xC8CCD0), Made::Metal));
        tyre.Add<Tyre>();
    }
}

void DriveByKeys(PlainRig& rig) {
    const Input& input = Service<Input>();
    const auto held = [&](Key arrow, Key letter) { return float(input.IsHeld(arrow) || input.IsHeld(letter)); };
    const float most = Lerp(35, 5, std::abs(rig.Speed()) / 80);
    rig.gas = held(Key::Up, Key::W) - held(Key::Down, Key::S);
    rig.brake = input.IsHeld(Key::Space);
    rig.steer = MoveToward(rig.steer, most * (held(Key::Right, Key::D) - held(Key::Left, Key::A)), 60 * Time::Delta());
}

}  // namespace samples
