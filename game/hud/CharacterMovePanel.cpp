#include "game/hud/CharacterMovePanel.h"

#include "game/core/events/GamePlay.h"
#include "game/core/events/UIGamePlay.h"
#include "game/core/events/UIMenu.h"
#include "game/hud/DriveScreens.h"
#include "game/vehicle/Rig.h"
#include "game/vehicle/driver/CharacterManager.h"

namespace game {

using namespace Vant::Events;

REGISTER_COMPONENT(CharacterMovePanel);

void CharacterMovePanel::Enabled() {
    Listen<&CharacterMovePanel::EnterTruck>(enterTruckButton->onClick);
    Listen(pauseButton->onClick, [] { UIGamePlay::PauseGame.Raise(); });
    Listen(miniMapBtn->onClick, [] {
        UIMenu::ClearFastTraveMap.Raise();
        OpenFullMap(true);
    });
    Listen(GamePlay::EnteredTruck, [this] { StopInput(*canvasGroup); });
    Listen(UIGamePlay::SaveSettingsPanel, [this] { SizeControls(corner); });
    SizeControls(corner);
}

void CharacterMovePanel::EnterTruck() {
    GamePlay::EnteredTruck.Raise();
    if (const auto& seated = CharacterManager::Instance->currentSittingCharacter) seated->Owner().SetActive(false);
}

void CharacterMovePanel::SetFreeDrivePosition() { NoteRig(); }

}  // namespace game
