#include "game/hud/DriveScreens.h"

#include "engine/render/effects/CameraEffects.h"
#include "game/cameras/CameraManager.h"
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

void BlurWorld(bool blurred) { CameraManager::Instance->mainCamera->Owner().Get<BlurEffect>()->SetEnabled(blurred); }

void EndCruise() {
    const MTC_CarControllerV3* truck = PlayerTruck();
    if (truck && truck->activeCruise) UIGamePlay::CruiseEnabled.Raise(false, float(truck->cruiseKM));
}

std::string TimeOfDay(DateTime time) {
    using namespace std::chrono;
    const int minute = int(floor<minutes>(time - floor<days>(time)).count());
    return Concat(minute / 600, minute / 60 % 10, ":", minute % 60 / 10, minute % 10);
}

}  // namespace game
