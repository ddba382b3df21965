#include "game/hud/DriveScreens.h"

#include "game/core/events/UIGamePlay.h"
#include "game/vehicle/Circumstances.h"
#include "game/vehicle/physics/MTC_CarControllerV3.h"
#include "game/world/EnvironmentManagerGame.h"

namespace game {

namespace UIGamePlay = Vant::Events::UIGamePlay;

void OpenFullMap(bool gameplay) {
    EnvironmentManagerGame::DisableFog();
    UIGamePlay::ShowMiniMapPanel.Raise(gameplay);
}

void EndCruise() {
    const MTC_CarControllerV3* truck = PlayerTruck();
    if (truck && truck->activeCruise) UIGamePlay::CruiseEnabled.Raise(false, float(truck->cruiseKM));
}

}  // namespace game
