#include "game/vehicle/sensor/CarCollision.h"

#include "game/core/events/GamePlay.h"
#include "game/vehicle/Circumstances.h"
#include "game/vehicle/physics/MTC_CarControllerV3.h"

namespace game {

using namespace Vant::Events;

REGISTER_COMPONENT(CarCollision);

void CarCollision::Physics() {
    const MTC_CarControllerV3* truck = PlayerTruck();
    if (!truck) return;
    const bool left = truck->FrontLeftWheelCollider->Ground().hit, right = truck->FrontRightWheelCollider->Ground().hit;
    const bool rear = truck->RearLeftWheelCollider->Ground() && truck->RearRightWheelCollider->Ground();
    if (!grounded && left && right && rear) {
        grounded = true;
        GamePlay::OnTruckStateRunning.Raise();
    } else if (grounded && !left && !right) {
        grounded = false;
        GamePlay::OnTruckStateOverthrown.Raise();
    }
}

}  // namespace game
