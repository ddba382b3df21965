#include "game/vehicle/sound/TruckGoingSound.h"

#include "game/vehicle/records/TruckProperties.h"

namespace game {

REGISTER_COMPONENT(TruckGoingSound);

void TruckGoingSound::Created() {
    TruckProperties& truck = *Owner().GetInParents<TruckProperties>();
    truck.truckGoingAudioSource = Owner();
    truckRigidbody = truck.Owner().Get<Body>();
}

void TruckGoingSound::Frame() {
    constexpr float LoudestAt = 35;              // m/s
    const bool timeStands = Time::Scale() == 0;  // the body keeps its speed through a pause
    audioSource->volume = timeStands ? 0 : Clamp01(glm::length(truckRigidbody->Velocity()) / LoudestAt);
}

}  // namespace game
