// Keeps the clipping planes of a map's camera close round it, from the minimap's height to a thousand times that.
#pragma once

#include "engine/render/Camera.h"
#include "records/Record.h"

namespace game {

class MapCameraRange final : public Component {
public:
    void Fit() {
        Camera& camera = *Owner().Get<Camera>();
        const float height = std::max(Owner().Position().y, 0.1f);
        camera.nearClip = height / 10;
        camera.farClip = 4 * height + 10;  // a tilted camera looks further
    }

private:
    void FrameEnd() override { Fit(); }
};

}  // namespace game
