#include "game/vehicle/sound/TruckGoingSound.h"

#include "game/vehicle/physics/MTC_CarControllerV3.h"
#include "game/vehicle/records/TruckProperties.h"

namespace game {

REGISTER_COMPONENT(TruckGoingSound);

void TruckGoingSound::Created() {
    TruckProperties& properties = *Owner().GetInParents<TruckProperties>();
    properties.truckGoingAudioSource = Owner();
    truck = properties.Owner().Get<MTC_CarControllerV3>();
}

void TruckGoingSound::Frame() {
    constexpr float LoudestAt = 35;  // m/s
    audioSource->volume = Clamp01(FromKmh(truck->RollingSpeed()) / LoudestAt);

    const Handle<AudioClip>& rolling = truck->FrontLeftWheelCollider->RollingSound();
    if (!rolling || audioSource->clip == rolling) return;
    audioSource->clip = rolling;
    audioSource->Play();
}

}  // namespace game
