// Circles its target, on a smooth curve through three rings.
#pragma once

#include "engine/render/cameras/VirtualCamera.h"

namespace engine {

class OrbitCamera : public VirtualCamera {
public:
    struct Ring {
        float height = 0;
        float radius = 10;
        Ref<Object> lookAt;  // none: the camera's own
        FIELDS(Ring, height, radius, lookAt)
    };

    /// In each frame in which the camera is live, the value grows by input × maxSpeed × frame time.
    struct Control {
        float value = 0;
        float input = 0;
        float maxSpeed = 1;
        FIELDS(Control, value, input, maxSpeed)
    };

    std::array<Ring, 3> rings{{{12, 8}, {5, 14}, {1, 10}}};  // top, middle, bottom
    Control horizontal{0, 0, 300};                           // degrees; 0 is behind the target
    Control vertical{0.5f, 0, 2};                            // 0 is the bottom ring, 1 the top one
    Binding binding = Binding::Heading;
    Vec3 centre{0};  // of the rings, in the axes of what it follows
    MORE_FIELDS(OrbitCamera, VirtualCamera, rings, horizontal, vertical, binding, centre)

private:
    std::optional<Vec3> Place() override;
    std::optional<Vec3> Aim() const override;
};

}  // namespace engine
