#include "game/world/PropNotes.h"

namespace game {

REGISTER_COMPONENT(SpeedometerKeeper);
REGISTER_COMPONENT(ImpossibleKeeper);
REGISTER_COMPONENT(InteractiveTrigger);
REGISTER_COMPONENT(DistanceDisableObject);
REGISTER_COMPONENT(SkyTest);
REGISTER_COMPONENT(ParticleSimulator);
REGISTER_COMPONENT(LogoandCorpName);
REGISTER_COMPONENT(LogoandCorpSystem);
REGISTER_COMPONENT(PartKeeper);
REGISTER_COMPONENT(PartProperties);
REGISTER_COMPONENT(MiscPartKeeper);
REGISTER_COMPONENT(RimKeeper);
REGISTER_COMPONENT(WideBodyProperties);
REGISTER_COMPONENT(CarCustomization);

}  // namespace game
