// Makes the sounds of the world echo while the listener is near: under a roof, in a tunnel. Switched by its flags.
#pragma once

#include "engine/object/Object.h"

namespace engine {

class ReverbZone final : public Component {
public:
    float minDistance = 10;  // metres; full strength within
    float maxDistance = 15;  // none beyond
    float strength = 1;      // 0..1
    float decaySeconds = 1.5f;
    FIELDS(ReverbZone, minDistance, maxDistance, strength, decaySeconds)

private:
    void Enabled() override;
    void Disabled() override;
};

}  // namespace engine
