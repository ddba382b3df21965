// Watches over a truck: brakes before obstacles if asked to, keeps it from leaping, and calms it when it is spawned.
#pragma once

#include "engine/physics/Body.h"
#include "engine/physics/Layers.h"
#include "records/Record.h"

namespace game {

class MTC_CarControllerV3;

class TruckController final : public Component {
public:
    bool assistant = false;
    LayerMask layerMask = 0;  // what the assistant brakes for
    FIELDS(TruckController, layerMask)

private:
    void Created() override;
    void Enabled() override;
    void Started() override;
    void Frame() override;
    void Physics() override;

    void Assistant() { assistant = !assistant; }
    bool SeesObstacle() const;
    Routine ResetVelocity();
    Routine SettleInMenu();

    Ref<MTC_CarControllerV3> truck;
    Ref<Body> _rigidbody;
};

}  // namespace game
