// Gives the camera on its object the pose and lens of the live virtual camera.
#pragma once

#include "engine/render/cameras/Cutter.h"

namespace engine {

/// Disabled, it leaves the camera to others; enabled again, it starts with a cut.
class CameraBlender : public Component {
public:
    CameraBlend defaultBlend;
    FIELDS(CameraBlender, defaultBlend)

private:
    friend class CameraCrew;
    friend class VirtualCamera;

    void Enabled() override;
    void Disabled() override;
    void Update();

    Cutter cutter;
};

}  // namespace engine
