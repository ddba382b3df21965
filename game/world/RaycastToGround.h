// Lets the truck above it sink straight onto the floor of the menu, as soon as there is one. Then it is gone.
#pragma once

#include "engine/physics/Body.h"
#include "records/Record.h"

namespace game {

class RaycastToGround final : public Component {
    void Started() override;
    void Frame() override;

    Ref<Body> body;
    Vec3 origin;
};

}  // namespace game
