#include "game/vehicle/records/ExhaustParticleSpawner.h"

#include "engine/object/Scene.h"
#include "game/vehicle/Circumstances.h"
#include "game/vehicle/physics/MTC_CarControllerV3.h"

namespace game {

REGISTER_COMPONENT(ExhaustParticleSpawner);

void ExhaustParticleSpawner::SpawnParticle() {
    constexpr std::string_view Indoors[] = {"TuningShop", "CarShop", "MainGarage"};
    const MTC_CarControllerV3* truck = PlayerTruck();
    if (!truck || !exhaustParticle || std::ranges::count(Indoors, Service<Scenes>().Active().Name())) return;
    exhaustParticle->Make({Owner().Position(), Owner().Rotation(), truck->chassis});
}

}  // namespace game
