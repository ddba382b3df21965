// The wheels of a truck that are seen.
#pragma once

#include "game/vehicle/physics/MTC_CarControllerV3.h"

namespace game {

inline constexpr size_t FrontWheelCount = 2;

/// Left and right by turns, from the front to the back.
inline std::vector<Object*> WheelsOf(const MTC_CarControllerV3& truck) {
    std::vector<Object*> wheels{truck.FrontLeftWheelTransform.Get(), truck.FrontRightWheelTransform.Get(),
                                truck.RearLeftWheelTransform.Get(), truck.RearRightWheelTransform.Get()};
    for (const Ref<Object>& wheel : truck.ExtraRearWheelsTransform)
        if (wheel) wheels.push_back(wheel.Get());
    return wheels;
}

}  // namespace game
