// The marked bay in which a trailer is delivered, and the trailer's sensor for its four zones.
#pragma once

#include "engine/physics/Collider.h"
#include "records/Record.h"

namespace game {

class TrailerTruck;

/// Stands on the ground below the king pin of a trailer that is parked in it.
class DropArea final : public Component {
public:
    static inline InstanceRef<DropArea> Instance;

    void SetActiveArrow() { dropAreaArrow->SetActive(true); }
    void SetPassiveArrow() { dropAreaArrow->SetActive(false); }
    /// The load is accepted: nothing hangs over it or says that it stands askew.
    void Accept();
    /// Drops it onto the ground, which may have been loaded after it.
    void PlaceObject();

    Ref<Object> dropAreaArrow;
    FIELDS(DropArea, dropAreaArrow)

private:
    void Created() override { Instance.LastWins(this); }
    void Started() override;
};

class DropAreaTrigger final : public Component {
    void Enabled() override;
    void Disabled() override;
    void Enter(const OtherCollider& zone) { Count(zone, 1); }
    void Leave(const OtherCollider& zone) { Count(zone, -1); }
    void Count(const OtherCollider& zone, int change);

    Ref<TrailerTruck> tt;
    std::array<int, 4> touched{};  // of each kind: a new area may stand where the old one still does
};

}  // namespace game
