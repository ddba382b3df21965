#include "game/spawn/PartKeeperSimple.h"

#include "game/vehicle/physics/MTC_CarControllerV3.h"

namespace game {

REGISTER_COMPONENT(PartKeeperSimple);

void PartKeeperSimple::SetWheelPositions() {
    wheelPositions.clear();
    const auto* truck = Owner().Get<MTC_CarControllerV3>();
    if (!truck) return;
    wheelPositions = {truck->FrontLeftWheelTransform, truck->FrontRightWheelTransform, truck->RearLeftWheelTransform,
                      truck->RearRightWheelTransform};
    std::ranges::copy(truck->ExtraRearWheelsTransform, std::back_inserter(wheelPositions));
}

}  // namespace game
