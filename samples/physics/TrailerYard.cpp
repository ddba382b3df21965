// 25 t on a joint behind 8 t, crates to push, and a gate that lights up while the rig is in it.
#include "engine/device/Input.h"
#include "engine/object/Session.h"
#include "engine/physics/Physics.h"
#include "engine/render/Shapes.h"
#include "samples/physics/Stage.h"

namespace samples {

class TrailerYard final : public Playable {
    Routine Build() override {
        camera = BuildStage();
        rig = PlainRig::Build({}, Euler({}), 25000);
        ShowRig(*rig);
        for (int row = 0; row < 3; ++row) {
            for (int i = 0; i < 3 - row; ++i) {
                const Vec3 place(9 + float(i) * 1.3f + float(row) * 0.65f, 0.6f + float(row) * 1.2f, 30);
                AddBlock(place, Vec3(1.2f), Color::Hex(0xA9814E)).Add<Body>().mass = 60;
            }
        }
        AddGate();
        co_return;
    }

    void AddGate() {
        for (const float x : {-5.0f, 5.0f}) AddBlock({x, 3, 14}, {0.4f, 6, 0.4f}, Color::Hex(0x14323F));
        lamp = AddShape(nullptr, BoxMesh({10.4f, 0.5f, 0.5f}, {}, Made::Paint), {0, 6, 14});
        BoxCollider& zone = Object::Create("Gate").Add<BoxCollider>();
        zone.center = {0, 3, 14};
        zone.size = {9, 5, 1};
        zone.isTrigger = true;
        zone.onTriggerEnter.Add(*this, [this] { ++inGate; });
        zone.onTriggerExit.Add(*this, [this] { --inGate; });
    }

    void Frame() override {
        if (!rig) return;
        if (!isOnTrial) DriveByKeys(*rig);
        if (Service<Input>().WasPressed(Key::X) && rig->fifthWheel) rig->fifthWheel->breakForce = 0.2f;
        lamp->paint = Color::Hex(inGate > 0 ? 0x4FDB9B : 0x8A3420);
        camera->SetPosition(rig->Owner().Position() + Vec3(20, 10, 9));
        camera->LookAt(rig->Owner().PointToWorld({0, 1.5f, -4}));
    }

    Routine Trials() override {
        isOnTrial = true;
        Shift(rig->Owner(), {-200, 0, 0});
        rig->SetSpeed(60);
        rig->gas = 0.4f;
        float gap = 0, upright = 1;
        for (float seconds = 0; seconds < 10; seconds += Time::Delta()) {
            rig->steer = 4 * std::sin(seconds * 1.2f);
            co_await NextFrame();
            gap = std::max(gap, rig->fifthWheel->Gap());
            upright = std::min(upright, rig->trailer->Owner().Up().y);
        }
        Report("gap", gap * 1000, "mm");
        Report("leans", Degrees(std::acos(upright)), "deg");
        Judge(gap < 0.02f && upright > 0.98f, "25 t follow through an S-bend at 60 km/h");
    }

    Routine Tour() override {
        isOnTrial = true;
        rig->gas = 0.6f;
        co_await Until([this] { return rig->truck->Position().z > 15; });
        rig->steer = 30;
        co_await Seconds(1.5f);
        co_await Picture("trailer-yard");
    }

    Ref<Object> camera;
    Ref<PlainRig> rig;
    Ref<MeshRenderer> lamp;
    int inGate = 0;
    bool isOnTrial = false;
};

PLAYABLE(TrailerYard, "trailer-yard",
         "A trailer on its joint, crates and a trigger; the arrow keys drive, X breaks it");

}  // namespace samples
