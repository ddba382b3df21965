#include "game/vehicle/cab/RearViewMirror.h"

#include "engine/render/Camera.h"

namespace game {

REGISTER_COMPONENT(RearViewMirror);

void RearViewMirror::SetGlass(const Object& part) {
    glass = part.Get<MeshRenderer>();
    plain = glass->materials.at(0);
    ShowPicture(IsLive());
}

void RearViewMirror::Resize(int pixels) {
    Handle<RenderTexture>& target = Owner().Get<Camera>()->target;
    if (target && target->Size() == glm::ivec2(pixels)) return;
    target = std::make_shared<RenderTexture>(pixels, pixels, Refresh::AsMirror);
    ShowPicture(IsLive());
}

void RearViewMirror::ShowPicture(bool shown) {
    if (!glass) return;
    glass->materials[0] = plain;
    if (!shown) return;

    const Camera& camera = *Owner().Get<Camera>();
    if (!picture) picture = MakeMaterial("Unlit", "MirrorPicture");
    picture->SetTexture(Property::MainTex, AsTexture(camera.target));
    glass->materials[0] = picture;
    camera.target->Ask();
}

}  // namespace game
