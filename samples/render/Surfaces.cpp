// Every kind of surface on a ball, under the sky of noon.
#include "engine/object/Session.h"
#include "engine/render/Camera.h"
#include "engine/render/Shapes.h"
#include "engine/render/Sky.h"

namespace samples {

using namespace engine;

namespace {

class Surfaces : public Playable {
    Routine Build() override {
        Object::Create("Sky").Add<Sky>();
        Object& camera = Object::Create("Camera");
        camera.Add<Camera>();
        camera.SetPosition({0, 3.2f, -9});
        camera.LookAt({0, 1.2f, 0});

        AddShape(nullptr, FloorMesh({9000, 9000}, Color::Hex(0x6C7A40)), {0, -0.1f, 0}, "Ground");
        AddShape(nullptr, FloorMesh({16, 10}, Color::Hex(0x6F7174), Made::Wall), {0, 0, 0}, "Ground");
        int count = 0;
        for (const Made made : {Made::Matt, Made::Paint, Made::Chrome, Made::Metal, Made::Rubber, Made::Plastic,
                                Made::Glass, Made::LampRed, Made::Skin, Made::Fabric, Made::Leather, Made::Screen}) {
            const bool bare = made == Made::Chrome || made == Made::Metal || made == Made::Glass;
            const Vec3 place(float(count % 6) * 1.7f - 4.25f, 0.7f, float(count / 6) * 3 - 1.5f);
            AddShape(nullptr, SphereMesh(0.7f, Color::Hex(bare ? 0xD8DADD : 0xB8452A), made), place).lamps = 0.3f;
            ++count;
        }
        co_return;
    }
};

}  // namespace

PLAYABLE(Surfaces, "surfaces", "Every kind of surface on a ball");

}  // namespace samples
