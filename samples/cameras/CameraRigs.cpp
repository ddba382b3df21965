// A van goes round a park, seen by each kind of virtual camera. A tap or Space blends to the next; dragging turns the
// orbit.
#include "engine/device/Input.h"
#include "engine/object/Session.h"
#include "engine/render/Camera.h"
#include "engine/render/Shapes.h"
#include "engine/render/Sky.h"
#include "engine/render/cameras/CameraBlender.h"
#include "engine/render/cameras/OrbitCamera.h"
#include "engine/render/cameras/ShotList.h"
#include "engine/render/cameras/SmoothPath.h"

namespace samples {

using namespace engine;

namespace {

class CameraRigs : public Playable {
    Routine Build() override {
        Owner().AddChild("Sky").Add<Sky>().SetHour(16);
        Object& eye = Owner().AddChild("Camera");
        eye.Add<Camera>();
        eye.Add<CameraBlender>().defaultBlend = {BlendStyle::EaseInOut, 0.8f};
        BuildPark();

        FollowCamera& chase = AddRig<FollowCamera>("follow");
        chase.followOffset = {0, 4, -11};
        orbit = AddRig<OrbitCamera>("orbit");
        orbit->horizontal.value = 130;
        DollyCamera& dolly = AddRig<DollyCamera>("dolly");
        dolly.path = AddLoop(46, 7);

        ShotList& list = AddRig<ShotList>("shots");
        list.loop = true;
        for (const Vec3& offset : {Vec3(3, 0.8f, 8), Vec3(-7, 2, 0), Vec3(0, 16, -6)}) {
            FollowCamera& shot = list.Owner().AddChild("Shot").Add<FollowCamera>();
            shot.followOffset = offset;
            shot.lookOffset = list.lookOffset;
            list.shots.push_back({shot, 3, {BlendStyle::EaseInOut, 1.5f}});
        }
        Choose(0);
        co_await NextFrame();
    }

    void BuildPark() {
        AddShape(&Owner(), FloorMesh({4000, 4000}, Color::Hex(0x6C7A40)));
        SmoothPath& road = AddLoop(30, 0);
        for (float metres = 0; metres < road.Length(); metres += 5) {
            const Quat along = road.RotationAt(metres, PathUnit::Metres);
            const Vec3 at = road.PointAt(metres, PathUnit::Metres);
            AddShape(&Owner(), BoxMesh({6, 0.1f, 6}, Color::Hex(0x5E5F62)), at).Owner().SetRotation(along);
            AddShape(&Owner(), BoxMesh({0.15f, 2, 0.15f}, Color::Hex(0xF6F0E2)), at + along * Vec3(4, 0, 0));
        }
        van = Owner().AddChild("Van");
        AddShape(van.Get(), BoxMesh({2.2f, 2.2f, 3.6f}, Color::Hex(0xF6F0E2), Made::Plastic), {0, 1.5f, -0.8f});
        AddShape(van.Get(), BoxMesh({2.1f, 1.6f, 1.6f}, Color::Hex(0xE2571E), Made::Plastic), {0, 1.2f, 1.8f});
        for (const float z : {-1.6f, 1.7f})
            AddShape(van.Get(), CylinderMesh(0.45f, 2.3f, Color::Hex(0x17191C)), {0, 0.5f, z});
        PathCart& cart = van->Add<PathCart>();
        cart.path = road;
        cart.speed = 10;
    }

    SmoothPath& AddLoop(float radius, float height) {
        SmoothPath& path = Owner().AddChild("Path").Add<SmoothPath>();
        path.closed = true;
        for (float angle = 0; angle < 360; angle += 45)
            path.points.push_back(Euler(0, angle, 0) * Vec3(0, height, radius));
        return path;
    }

    template <class Rig>
    Rig& AddRig(const char* name) {
        Rig& rig = Owner().AddChild(name).Add<Rig>();
        rig.follow = rig.lookAt = van;
        rig.lookOffset = {0, 1.4f, 0};
        rigs.emplace_back(rig);
        return rig;
    }

    void Choose(size_t index) {
        chosen = index % rigs.size();
        for (size_t i = 0; i < rigs.size(); ++i) rigs[i]->SetEnabled(i == chosen);
    }

    void Frame() override {
        const Input& input = Service<Input>();
        const PrimaryPointer& pointer = input.Pointer();
        orbit->horizontal.input = pointer.held ? input.Axis("Mouse X") : 0;
        orbit->vertical.input = pointer.held ? -input.Axis("Mouse Y") : 0;
        if (pointer.pressedNow) pressedAt = pointer.position;
        const bool tapped = pointer.releasedNow && glm::distance(pressedAt, pointer.position) < 10;
        if (tapped || input.WasPressed(Key::Space)) Choose(chosen + 1);
    }

    Routine Tour() override {
        for (size_t i = 0; i < rigs.size(); ++i) {
            Choose(i);
            co_await Seconds(2);
            co_await Picture("camera-" + rigs[i]->Owner().name);
        }
    }

    Ref<Object> van;
    Ref<OrbitCamera> orbit;
    std::vector<Ref<VirtualCamera>> rigs;
    size_t chosen = 0;
    Vec2 pressedAt;
};

PLAYABLE(CameraRigs, "camera-rigs", "Following, orbit, dolly and a list of shots, with blends between them");

}  // namespace
}  // namespace samples
