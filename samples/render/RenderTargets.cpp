// Three boards beside the road: a mirror that is drawn every other frame, a map from above, and a photograph that was
// taken once.
#include "engine/object/Session.h"
#include "engine/render/Shapes.h"
#include "samples/render/Roadside.h"

namespace samples {
namespace {

constexpr int BoardLayer = 5;

class RenderTargets : public Playable {
    Routine Build() override {
        stage.emplace(Owner());
        stage->Aim({-1, 3, -19}, {-0.5f, 2.6f, 0});

        Camera& mirror = AddCamera({-1.5f, 2.4f, 1.1f}, {0, 183, 0});
        mirror.Owner().SetParent(&stage->lorry->Owner(), Keep::LocalPose);
        mirror.target = std::make_shared<RenderTexture>(256, 256, Refresh::AsMirror);
        Material& glass = AddBoard(-3.3f, mirror.target);
        glass.SetTextureScale(Property::MainTex, {-1, 1});
        glass.SetTextureOffset(Property::MainTex, {1, 0});

        Camera& map = AddCamera({0, 200, -10}, {90, 0, 0});
        map.orthographic = true;
        map.orthographicSize = 30;
        map.fog = false;
        map.target = std::make_shared<RenderTexture>(256, 256, Refresh::EveryNthFrame);
        AddBoard(-1.1f, map.target);

        Camera& photographer = AddCamera({-2.5f, 1.6f, 7}, {-3, 152, 0});
        photographer.SetEnabled(false);
        const Handle<RenderTexture> photograph = std::make_shared<RenderTexture>(512, 512);
        photographer.RenderNow(*photograph);
        AddBoard(1.1f, photograph);
        co_return;
    }

    Camera& AddCamera(Vec3 position, Vec3 degrees) {
        Camera& camera = Owner().AddChild("Camera").Add<Camera>();
        camera.Owner().SetPose(position, Euler(degrees));
        camera.layers = ~MaskOf(BoardLayer);
        return camera;
    }

    Material& AddBoard(float x, const Handle<RenderTexture>& picture) {
        MeshRenderer& board = AddShape(&Owner(), QuadMesh({2, 2}), {x, 4.3f, -12}, "Unlit");
        board.Owner().SetLayer(BoardLayer);
        Material& material = board.OwnMaterial();
        material.SetTexture(Property::MainTex, AsTexture(picture));
        return material;
    }

    void Frame() override {
        const auto driven = float(std::sin(Time::Now() * 0.3) * 20);
        stage->lorry->Owner().SetLocalPosition({1.85f, 0, std::abs(driven)});
    }

    std::optional<Roadside> stage;
};

}  // namespace

PLAYABLE(RenderTargets, "render-targets", "A mirror, a map and a photograph, each drawn into a texture");

}  // namespace samples
