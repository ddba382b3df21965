// The cab, which hangs on its own joint.
#pragma once

#include "engine/physics/Joint.h"
#include "game/records/Record.h"

namespace game {

class TruckHead final : public Component {
public:
    Ref<Joint> CJ;
    bool lowPolyHead = false;  // it belongs to the model with few details
    FIELDS(TruckHead, lowPolyHead)

private:
    void Created() override { CJ = Owner().Get<Joint>(); }
    void Started() override;
};

}  // namespace game
