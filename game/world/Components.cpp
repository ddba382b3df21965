// The components of this folder that are all header.
#include "game/world/DestructibleProp.h"
#include "game/world/Facilities.h"
#include "game/world/HitchHikingPerson.h"
#include "game/world/cells/CellMarkers.h"

namespace game {

REGISTER_COMPONENT(CityCollider);
REGISTER_COMPONENT(DestructibleProp);
REGISTER_COMPONENT(FuelPumpArea);
REGISTER_COMPONENT(GridLoadCollider);
REGISTER_COMPONENT(HangingSign);
REGISTER_COMPONENT(HitchHikerArea);
REGISTER_COMPONENT(HitchHikingPerson);
REGISTER_COMPONENT(RestAreaIcon);
REGISTER_COMPONENT(RoroShip);
REGISTER_COMPONENT(ScenePartCollider);
REGISTER_COMPONENT(SpotLights);

}  // namespace game
