// Lets the map's camera draw while a large view is open, and for the minimap only when it would look different.
#pragma once

#include "engine/render/Camera.h"
#include "records/Record.h"

namespace game {

class MinimapCameraController final : public Component {
public:
    explicit MinimapCameraController(Camera& camera) : c(camera) {}

    /// Once a frame, after the camera has moved; none while no view is in sight. True if it will draw.
    bool DrawInto(const Handle<RenderTexture>& picture);
    /// Something on the map has changed.
    void DrawAgain() { hasChanged = true; }

    bool minimapActive = false;  // a large view is open

private:
    void Enabled() override;
    void Disabled() override;

    Ref<Camera> c;
    Vec3 v3{0};  // the pose that was last drawn
    Quat q3{1, 0, 0, 0};
    bool hasChanged = true;
    int staleDrawCount = 0;  // of the picture, when the last change came
};

}  // namespace game
