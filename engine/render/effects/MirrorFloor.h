// Lets wet or polished ground at its object's height mirror what stands on it, where the quality level allows.
#pragma once

#include "engine/object/Object.h"

namespace engine {

/// On a road it belongs below the player's truck, and costs nothing while the ground is dry. The last enabled counts.
class MirrorFloor final : public Component {
public:
    float polish = 0;   // 1: it mirrors even when dry
    float reach = 120;  // metres from the eye within which things are mirrored
    FIELDS(MirrorFloor, polish, reach)

private:
    void Enabled() override;
    void Disabled() override;
};

}  // namespace engine
