// The camera that sits in a showroom truck.
#pragma once

#include "engine/object/Object.h"
#include "records/Record.h"

namespace game {

/// Looks about under the mouse. Outside its window of pitch it only moves back towards it.
class rotationCamera final : public Component {
public:
    float MinX = 0, MaxX = 80;  // degrees below the horizon
    float Speed = 1;
    FIELDS(rotationCamera, MinX, MaxX, Speed)

private:
    void Started() override;
    void Frame() override;

    float rotX = 0, rotY = 0;  // yaw and pitch
};

}  // namespace game
