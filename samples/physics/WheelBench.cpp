// Four wheels over kerbs and a ramp, with the load of each as a bar and the tyre's two curves on a board.
#include "engine/object/Session.h"
#include "engine/render/Shapes.h"
#include "samples/physics/Stage.h"

namespace samples {

class WheelBench final : public Playable {
    Routine Build() override {
        camera = BuildStage();
        for (int i = 0; i < 6; ++i) AddBlock({i % 2 ? 1.1f : -1.1f, 0.06f, 8 + float(i) * 5}, {1.4f, 0.12f, 2}, Amber);
        AddBlock({0, 0, 90}, {8, 0.2f, 60}, Petrol, {-Degrees(std::atan(0.08f)), 0, 0});
        rig = PlainRig::Build({}, Euler({}));
        ShowRig(*rig);
        for (size_t i = 0; i < rig->wheels.size(); ++i)
            loads.push_back(AddShape(nullptr, BoxMesh({0.2f, 1, 0.2f}, Green)).Owner());
        Plot(*rig->wheels[0]);
        co_return;
    }

    /// Grip over slip from 0 to 1: forwards in amber, sideways in green.
    static void Plot(const Wheel& wheel) {
        constexpr Vec3 Corner{-7, 1, 12};
        constexpr Vec2 Size{10, 4};
        AddShape(nullptr, BoxMesh({0.1f, Size.y + 1.4f, Size.x + 1}, Petrol),
                 Corner + Vec3(-0.2f, Size.y / 2, Size.x / 2));
        for (const auto& [curve, color] : {std::pair(wheel.forwardFriction, Amber), {wheel.sidewaysFriction, Green}})
            for (float slip = 0; slip <= 1; slip += 0.0125f)
                AddShape(nullptr, BoxMesh(Vec3(0.13f), color, Made::Screen),
                         Corner + Vec3(0, curve.At(slip) * Size.y, slip * Size.x));
    }

    void Frame() override {
        if (!rig) return;
        if (!isOnTrial) DriveByKeys(*rig);
        for (size_t i = 0; i < loads.size(); ++i) {
            const Wheel& wheel = *rig->wheels[i];
            const float height = std::max(wheel.Ground().load / 12000, 0.01f);
            loads[i]->SetLocalScale({1, height, 1});
            loads[i]->SetPosition(wheel.Owner().PointToWorld({i % 2 ? 0.7f : -0.7f, height / 2 - 0.5f, 0}));
        }
        camera->SetPosition(rig->Owner().Position() + Vec3(10, 3.5f, -6));
        camera->LookAt(rig->Owner().Position() + Vec3(0, 1.6f, 0));
    }

    Routine Trials() override {
        isOnTrial = true;
        rig->Owner().SetPosition({20, 0, 0});
        rig->gas = 1;
        const double start = Time::Now();
        co_await Until([this] { return rig->Speed() >= 80; });
        Report("to-80-km/h", Time::Now() - start, "s");

        const float from = rig->truck->Position().z;
        rig->gas = 0;
        rig->brake = 1;
        co_await Until([this] { return rig->Speed() < 0.1f; });
        Report("stops-in", rig->truck->Position().z - from, "m");

        rig->Owner().SetPosition({0, 1.8f, 110});
        co_await Seconds(5);
        const Vec3 stood = rig->truck->Position();
        co_await Seconds(60);
        const float crept = glm::distance(rig->truck->Position(), stood);
        Report("creeps-on-8-%", crept * 1000, "mm");
        Judge(crept < 0.005f, "a braked truck stands on the ramp for a minute");
    }

    Routine Tour() override {
        isOnTrial = true;
        rig->gas = 0.2f;
        co_await Until([this] { return rig->truck->Position().z > 13.2f; });
        co_await Picture("wheel-bench");
    }

    static constexpr Color Amber = Color::Hex(0xFFB22E), Green = Color::Hex(0x4FDB9B), Petrol = Color::Hex(0x14323F);

    Ref<Object> camera;
    Ref<PlainRig> rig;
    std::vector<Ref<Object>> loads;
    bool isOnTrial = false;
};

PLAYABLE(WheelBench, "wheel-bench", "Wheels over kerbs and a ramp, with their loads and curves; the arrow keys drive");

}  // namespace samples
