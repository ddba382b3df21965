#include "game/hud/DriveScreens.h"

#include "game/backend/caches/PF_Settings.h"
#include "game/core/events/UIGamePlay.h"
#include "game/vehicle/physics/MTC_CarControllerV3.h"
#include "game/world/EnvironmentManagerGame.h"

namespace game {

namespace UIGamePlay = Vant::Events::UIGamePlay;

void SizeControls(std::span<const Ref<Object>> groups) {
    constexpr float SmallestButtons = 0.5f;
    const float chosen =
        PlayFabManager::Instance ? OrNew(GetPfSettings().displaySettings->generalSettings).ButtonSize : 1;
    for (const Ref<Object>& group : groups) group->SetLocalScale(Vec3(Clamp(chosen, SmallestButtons, 1)));
}

void OpenFullMap(bool gameplay) {
    EnvironmentManagerGame::DisableFog();
    UIGamePlay::ShowMiniMapPanel.Raise(gameplay);
}

}  // namespace game
