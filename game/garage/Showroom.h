// The hall in which trucks are sold.
#pragma once

#include "engine/object/Object.h"
#include "game/records/Record.h"

namespace game {

class Showroom final : public Component {
public:
    Ref<Object> lookAtTarget;  // what the camera circles
    FIELDS(Showroom, lookAtTarget)

private:
    void Created() override {
        if (!lookAtTarget) lookAtTarget = Owner().FindBelow("lookAtTarget");
    }
};

}  // namespace game
