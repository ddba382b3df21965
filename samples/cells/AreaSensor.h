// Rides with the main camera and tells the cells what they hear from the truck and the clock in the game: which areas
// are entered and left, and when night falls.
#pragma once

#include "engine/physics/Collider.h"
#include "game/world/cells/GridSpawnPoints.h"

namespace samples {

using namespace engine;

class AreaSensor final : public Component {
public:
    explicit AreaSensor(game::GridContent& cell) : cell(cell) {}

    /// Ends when the areas round the camera are on: each volume is only found once the one above it has been.
    static Routine Settle();

private:
    void Created() override;
    void Enabled() override;
    void Physics() override;
    void Enter(const OtherCollider& other) { Report(other, true); }
    void Leave(const OtherCollider& other) { Report(other, false); }
    static void Report(const OtherCollider& other, bool entered);

    Ref<game::GridContent> cell;
};

}  // namespace samples
