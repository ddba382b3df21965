// Gates that open for the truck. Toll gates, fences and police doors shut again behind it; the others stay open.
#pragma once

#include "engine/physics/Collider.h"
#include "game/core/PayloadEnums.h"
#include "records/Record.h"

namespace game {

/// On the moving part, beside its trigger.
class CargoLoadBarrier final : public Component {
public:
    Ref<Object> inPoliceOffice;
    float _truckOffset = 15;  // m from which the truck lets it shut
    bool left = false;
    DoorType doorType = DoorType::cargoLoadBarrier;
    FIELDS(CargoLoadBarrier, inPoliceOffice, _truckOffset, left, doorType)

private:
    void Enabled() override;
    void Started() override;
    void OnTriggerEnter(OtherCollider other);
    void OnTriggerExit(OtherCollider other);
    Routine WatchDistance();
    void Tell(bool flag);

    bool _isTruckTriggered = false;
    RoutineHandle watching;
};

/// One for each scene with a cell: moves them all.
class CargoLoadBarrierController final : public Component {
public:
    using DoorType = game::DoorType;

private:
    void Enabled() override;
};

}  // namespace game
