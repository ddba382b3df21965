// Knows which truck the menu shows, lights it in the yard, and hangs up the sign of its maker in the showroom.
#pragma once

#include "game/vehicle/records/Pools.h"

namespace game {

class EnvironmentManagerMenu final : public Component {
public:
    static inline InstanceRef<EnvironmentManagerMenu> Instance;

    Ref<Object> truckTransform;  // in the yard, the showroom or the workshop
    Ref<Object> fuelPointBlock;  // stands in the yard's truck, and hides its gauge from the far side
    Shared<TruckLogoPool> currentTruckLogoPool;
    std::vector<Shared<TruckLogoPool>> truckLogoPoolList;

private:
    void Created() override;
    void Enabled() override;
    void FrameEnd() override;
    void Destroyed() override { Destroy(fuelPointBlock); }

    void Follow(const Shared<TruckPool>& truck);
    void MenuTruckSpawned(const Shared<TruckPool>& truck);
    Routine ShowLogo(std::string truckItemId);

    Ref<Object> fillLight;  // beside the camera: half of all yards have the sun behind the truck
    RoutineHandle showingLogo;
};

}  // namespace game
