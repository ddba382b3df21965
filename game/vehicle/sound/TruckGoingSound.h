// The noise of the tyres on their ground, which grows with the speed. The camera director switches it off in the cab.
#pragma once

#include "engine/sound/AudioSource.h"
#include "records/Record.h"

namespace game {

class MTC_CarControllerV3;

class TruckGoingSound final : public Component {
public:
    Ref<AudioSource> audioSource;
    FIELDS(TruckGoingSound, audioSource)

private:
    void Created() override;
    void Frame() override;

    Ref<MTC_CarControllerV3> truck;
};

}  // namespace game
