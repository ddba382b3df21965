// Turns its object for ever, in game time: fans and beacons.
#pragma once

#include "engine/object/Object.h"

namespace engine {

class Rotor final : public Component {
public:
    Vec3 degreesPerSecond{0, 360, 0};  // about the object's own axes
    FIELDS(Rotor, degreesPerSecond)

private:
    void Frame() override;
};

}  // namespace engine
