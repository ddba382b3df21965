// Puts flat pictures in the place of a truck's rims, where nobody would see the difference.
#pragma once

#include "game/core/Manager.h"
#include "game/vehicle/records/Pools.h"

namespace game {

/// It acts on the player's truck at the lowest quality and on those of other players, while its object is on.
class RimRenderManager final : public ManagerOf<RimRenderManager> {
public:
    /// Done on return.
    void SetRenderAsync(const TruckPool& tp);

private:
    void Enabled() override;
    void GameTruckSpawned(const Shared<TruckPool>& truck);
};

}  // namespace game
