// Clips move a figure among walls and steps, and its hands reach for a handwheel.
#include "content/people/Names.h"
#include "engine/animation/Animator.h"
#include "engine/assets/Template.h"
#include "engine/device/Input.h"
#include "engine/object/Session.h"
#include "engine/physics/WalkingBody.h"
#include "engine/render/Camera.h"
#include "engine/render/Shapes.h"
#include "engine/render/Sky.h"
#include "engine/render/effects/WorldSprites.h"

namespace samples {

using namespace engine;

namespace {

constexpr float WallZ = 9, StepHeight = 0.18f, RimRadius = 0.2f;
constexpr int StepCount = 5;
constexpr Vec3 StairsFoot{-4, 0, 2}, WheelHub{3, 1.2f, 3};

void AddBlock(Vec3 middle, Vec3 size, uint32_t color, Made made = Made::Wall) {
    AddShape(nullptr, BoxMesh(size, Color::Hex(color), made), middle).Owner().Add<BoxCollider>().size = size;
}

/// Lays both hands on a wheel, the more the nearer it is.
class WheelGrip final : public Component, public Poser {
public:
    explicit WheelGrip(Object& wheel) : wheel(wheel) {}

    Vec3 WristPlace(float side) const { return wheel->PointToWorld({side * (RimRadius + 0.03f), 0, -0.08f}); }

private:
    void Pose(IK& ik) override {
        const Vec3 hub = Owner().PointToLocal(wheel->Position());
        const float weight = hub.z > 0 ? InverseLerp(0.9f, 0.55f, std::hypot(hub.x, hub.z)) : 0;
        for (const auto& [hand, side] : {std::pair(IKGoal::LeftHand, -1.f), {IKGoal::RightHand, 1.f}}) {
            ik.SetPosition(hand, WristPlace(side), weight);
            ik.SetRotation(hand, wheel->Rotation() * Euler(-90, 0, 0), weight);
        }
        ik.LookAt(wheel->Position(), weight * 0.7f);
    }

    Ref<Object> wheel;
};

class WalkingYard final : public Playable {
    Routine Build() override {
        Object::Create("Sky").Add<Sky>();
        camera = Object::Create("Camera").Add<Camera>().Owner();
        BuildYard();
        BuildWheel();
        walker = co_await Instantiate(content::people::FigureKey("character_jonas_001"));
        if (!walker) throw InputError("The people are not baked.");
        walker->Add<WalkingBody>();
        walker->Add<WheelGrip>(*wheel);
        animator = walker->Get<Animator>();
        animator->applyRootMotion = true;
    }

    void BuildYard() {
        AddShape(nullptr, FloorMesh({9000, 9000}, Color::Hex(0x6C7A40)), {0, -0.1f, 0}, "Ground");
        AddShape(nullptr, FloorMesh(Vec2(2 * WallZ), Color::Hex(0x7E8083), Made::Wall), {0, 0, 0}, "Ground");
        Object& floor = Object::Create("Floor");
        floor.SetPosition({0, -0.5f, 0});
        floor.Add<BoxCollider>().size = {2 * WallZ, 1, 2 * WallZ};
        for (float side : {-1.f, 1.f}) {
            AddBlock({0, 1.2f, side * (WallZ + 0.15f)}, {2 * WallZ, 2.4f, 0.3f}, 0xA8674A);
            AddBlock({side * (WallZ + 0.15f), 0.5f, 0}, {0.3f, 1, 2 * WallZ}, 0xA8674A);
        }
        for (int step = 0; step < StepCount; step++) {
            const float depth = WallZ - StairsFoot.z - 0.4f * float(step);
            AddBlock({StairsFoot.x, StepHeight * (float(step) + 0.5f), WallZ - depth / 2}, {3, StepHeight, depth},
                     0xB9B4A8);
        }
        AddBlock({6, 0.45f, 6}, {1.2f, 0.9f, 1.2f}, 0xB08A52, Made::Matt);
        WorldText& help = Object::Create("Help").Add<WorldText>();
        help.text = "W S walk    A D turn    Shift run    E wave";
        help.height = 0.26f;
        help.Owner().SetPosition({-0.5f, 1.9f, WallZ - 0.02f});
    }

    void BuildWheel() {
        const Color red = Color::Hex(0xC93A24);
        AddBlock({WheelHub.x, 0.7f, WheelHub.z + 0.16f}, {0.2f, 1.4f, 0.2f}, 0x23494F, Made::Plastic);
        wheel = Object::Create("Handwheel");
        wheel->SetPosition(WheelHub);
        for (int piece = 0; piece < 24; piece++) {
            const Quat turn = Euler(0, 0, 15.f * float(piece));
            AddShape(wheel.Get(), CylinderMesh(0.016f, 0.057f, red, Made::Plastic), turn * Axis::Up * RimRadius)
                .Owner()
                .SetLocalRotation(turn);
        }
        for (float angle : {30.f, 90.f, 150.f})
            AddShape(wheel.Get(), CylinderMesh(0.01f, 2 * RimRadius, red, Made::Plastic))
                .Owner()
                .SetLocalEuler({0, 0, angle});
    }

    void Frame() override {
        if (!animator) return;
        const Input& input = Service<Input>();
        const auto axis = [&](Key less, Key more) { return float(input.IsHeld(more)) - float(input.IsHeld(less)); };
        const float speed = MoveToward(animator->GetFloat("Speed"), axis(Key::S, Key::W), 4 * Time::Delta());
        animator->SetFloat("Speed", speed);
        animator->SetBool("isSprinting", input.IsHeld(Key::Shift));
        if (input.WasPressed(Key::E)) animator->Play("wave", 0.2f);
        Turn(axis(Key::A, Key::D), speed != 0);
        rocking += Time::Delta();
        wheel->SetLocalEuler({0, 0, 35 * std::sin(rocking)});
    }

    // Standing, it is a clip that turns the figure, step by step.
    void Turn(float way, bool isMoving) {
        constexpr float DegreesASecond = 130;
        if (way == 0) return;
        if (isMoving)
            return walker->SetRotation(Euler(0, way * DegreesASecond * Time::Delta(), 0) * walker->Rotation());
        if (!animator->StateName().starts_with("turn")) animator->Play(way < 0 ? "turn-left" : "turn-right", 0.15f);
    }

    void FrameEnd() override {
        if (!walker) return;
        camera->SetPosition(walker->Position() + Vec3(2.6f, 1.9f, -2.6f));
        camera->LookAt(walker->Position() + Vec3(0, 1.1f, 0));
    }

    Routine WalkFrom(Vec3 start, float seconds, bool runs = false) {
        walker->SetPose(start, Euler(0, 0, 0));
        if (runs) Service<Input>().KeyDown(Key::Shift);
        Service<Input>().KeyDown(Key::W);
        co_await Seconds(seconds);
        Service<Input>().KeyUp(Key::W);
        Service<Input>().KeyUp(Key::Shift);
    }

    Routine Trials() override {
        co_await WalkFrom({0, 0, -8}, 4);
        const float walked = walker->Position().z + 8;
        Judge(walked > 4.6f && walked < 5.4f, Concat("walks ", walked, " m in 4 s"));
        co_await WalkFrom({0, 0, -8}, 6, true);
        const float gap = WallZ - walker->Position().z;
        Judge(gap > 0.25f && gap < 0.4f, Concat("runs up to the wall and is held ", gap, " m before it"));
        co_await WalkFrom(StairsFoot - Axis::Forward, 4);
        Judge(std::abs(walker->Position().y - StepCount * StepHeight) < 0.03f, "climbs the stairs");
        co_await Seconds(1);
        animator->Play("turn-right", 0.1f);
        co_await Seconds(1.5f);
        Judge(Angle(walker->Forward(), Axis::Right) < 5, "turns by a quarter on the spot");
        co_await WalkFrom({WheelHub.x, 0, WheelHub.z - 2}, 1.25f);
        co_await Seconds(1);
        const float miss =
            glm::distance(animator->JointInWorld("LeftHand").position, walker->Get<WheelGrip>()->WristPlace(-1));
        Judge(miss < 0.01f, Concat("a hand is ", miss * 1000, " mm from its place on the turning wheel"));
    }

    Routine Tour() override {
        co_await WalkFrom(StairsFoot - Axis::Forward, 1.8f);
        co_await Picture("walking-yard");
        co_await WalkFrom({WheelHub.x, 0, WheelHub.z - 2}, 1.25f);
        co_await Seconds(1);
        co_await Picture("walking-yard-wheel");
    }

    Ref<Object> camera, walker, wheel;
    Ref<Animator> animator;
    float rocking = 0;
};

}  // namespace

PLAYABLE(WalkingYard, "walking-yard",
         "Walk, run and turn by root motion among walls and steps; hands reach for a wheel");

}  // namespace samples
