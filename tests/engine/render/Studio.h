// A small screen with a camera at the origin that looks along z at nothing but black.
#pragma once

#include "engine/render/Camera.h"
#include "engine/render/Rendering.h"
#include "engine/render/Shapes.h"
#include "tests/support/TestEngine.h"

namespace engine {

inline constexpr Color Red{1, 0, 0}, Green{0, 1, 0}, Blue{0, 0, 1}, Black{0, 0, 0};

MATCHER_P2(IsNear, color, tolerance, color.ToHex()) {
    *result_listener << "which is " << arg.ToHex();
    return glm::length(Vec3(arg.Rgba() - color.Rgba())) <= tolerance;
}
inline auto Is(Color color) { return IsNear(color, 0.03f); }

/// Places run from 0 at the top left to 1.
inline Color ColorAt(const ImageData& picture, Vec2 place) {
    return Color::Of(picture.At(int(place.x * float(picture.width)), int(place.y * float(picture.height))));
}
inline float BrightnessOf(Color color) { return (color.r + color.g + color.b) / 3; }

class Studio : public testing::Test {
protected:
    static constexpr Vec2 Middle{0.5f, 0.5f};

    static Camera& AddCamera() {
        Camera& added = Object::Create("Camera").Add<Camera>();
        added.clear = Clear::Color;
        added.fieldOfView = 90;
        return added;
    }

    /// Unlit, so its pixels have just that colour.
    static MeshRenderer& AddCard(Color color, Vec3 position = {0, 0, 5}, Vec2 size = {2, 2}) {
        MeshRenderer& card = AddShape(nullptr, QuadMesh(size), position, "Unlit");
        card.OwnMaterial().SetColor(Property::Color, color);
        return card;
    }

    /// A grey floor 5 m below the camera, which looks down on it.
    MeshRenderer& LookAtFloor() {
        camera.Owner().SetPose({0, 5, 0}, Euler(90, 0, 0));
        return AddShape(nullptr, FloorMesh({40, 40}, Color::Hex(0x808080), Made::Paving), Vec3(0), "Ground");
    }

    ImageData Screen() {
        const Pixels pixels = rendering.TakePicture();
        ImageData picture(pixels.width, pixels.height);
        picture.bytes = pixels.rgba;
        return picture;
    }
    Color OnScreen(Vec2 place = Middle) { return ColorAt(Screen(), place); }
    float Brightness(Vec2 place = Middle) { return BrightnessOf(OnScreen(place)); }
    int Draws(Pass pass) { return Screen(), rendering.LastCost()[pass].draws; }

    TestEngine engine{{.width = 96, .height = 96, .assetFolder = {}}};
    Rendering& rendering = Service<Rendering>();
    Camera& camera = AddCamera();
};

}  // namespace engine
