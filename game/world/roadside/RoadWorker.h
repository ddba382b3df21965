// Who works beside the road: he digs, or talks with empty hands.
#pragma once

#include "engine/animation/Animator.h"
#include "records/Record.h"

namespace game {

class RoadWorker final : public Component {
public:
    bool digging = false;
    Ref<Object> shovel;
    Ref<Animator> animator;
    FIELDS(RoadWorker, digging, shovel, animator)

private:
    void Started() override;
};

}  // namespace game
