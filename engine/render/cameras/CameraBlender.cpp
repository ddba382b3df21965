#include "engine/render/cameras/CameraBlender.h"

#include "engine/render/Camera.h"
#include "engine/render/cameras/CameraCrew.h"

namespace engine {

REGISTER_COMPONENT(CameraBlender);

void CameraBlender::Enabled() {
    cutter.Forget();
    Service<CameraCrew>().blenders.push_back(this);
}

void CameraBlender::Disabled() { std::erase(Service<CameraCrew>().blenders, this); }

void CameraBlender::Update() {
    VirtualCamera* live = VirtualCamera::Live();
    if (!live) return;
    const Shot& shot = cutter.Show(*live, defaultBlend);
    Owner().SetPose(shot.position, shot.rotation);

    Camera* camera = Owner().Get<Camera>();
    if (!camera) return;
    camera->fieldOfView = shot.lens.fieldOfView;
    camera->nearClip = shot.lens.nearClip;
    camera->farClip = shot.lens.farClip;
}

}  // namespace engine
