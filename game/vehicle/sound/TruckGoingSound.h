// The noise of the tyres, which grows with the speed. The camera director switches it off in the cab.
#pragma once

#include "engine/physics/Body.h"
#include "engine/sound/AudioSource.h"
#include "game/records/Record.h"

namespace game {

class TruckGoingSound final : public Component {
public:
    Ref<AudioSource> audioSource;
    FIELDS(TruckGoingSound, audioSource)

private:
    void Created() override;
    void Frame() override;

    Ref<Body> truckRigidbody;
};

}  // namespace game
