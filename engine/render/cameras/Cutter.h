// Goes over from one virtual camera to the next.
#pragma once

#include "engine/render/cameras/VirtualCamera.h"

namespace engine {

ENUM(BlendStyle, Cut, Linear, EaseIn, EaseInOut);

struct CameraBlend {
    BlendStyle style = BlendStyle::Cut;
    float seconds = 0;
    FIELDS(CameraBlend, style, seconds)
};

/// It keeps how the present picture differed from the new camera's, and lets that difference fade. So a blend starts
/// from wherever another was cut short, travels with a moving target, and needs nothing of the camera before.
class Cutter {
public:
    /// The picture of this frame. The blend counts if the camera is another than in the last call.
    const Shot& Show(VirtualCamera& camera, CameraBlend blendIfNew);
    /// The next camera is cut to.
    void Forget() { hasShown = false; }
    void Jumped(Vec3 by) { present.position += by; }
    bool IsBlending() const { return blend.style != BlendStyle::Cut && elapsed < blend.seconds; }

private:
    float Progress() const;

    Ref<VirtualCamera> shown;
    bool hasShown = false;
    Shot present;
    Shot difference;  // with the lens from which the blend began
    CameraBlend blend;
    float elapsed = 0;
};

}  // namespace engine
