// Puts flat pictures in the place of a truck's rims, where nobody would see the difference.
#pragma once

#include "game/core/Manager.h"
#include "game/vehicle/records/Pools.h"

namespace game {

/// The player's truck has them at the lowest quality, those of other players always.
class RimRenderManager final : public ManagerOf<RimRenderManager> {
public:
    /// Done on return. Nothing happens while its object is off.
    void SetRenderAsync(const TruckPool& tp);

private:
    void Enabled() override;
    void GameTruckSpawned(const Shared<TruckPool>& truck);
};

}  // namespace game
