#include "game/hud/CharacterMovePanel.h"

#include "game/core/events/GamePlay.h"
#include "game/core/events/UIGamePlay.h"
#include "game/core/events/UIMenu.h"
#include "game/hud/DriveScreens.h"
#include "game/vehicle/Circumstances.h"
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
    // At the start of a drive he stands there for a moment, on his way to the seat.
    Listen(GamePlay::EnteredToilet, [this] { OfferToilet(!CharacterManager::Instance->HasBoarded()); });
    // A driver who gets in from there never walks out of the area.
    for (Event<>* end : {&GamePlay::ExitedToilet, &GamePlay::StartedToilet, &GamePlay::EnteredTruck})
        Listen(*end, [this] { OfferToilet(false); });
    Listen(GamePlay::EnteredTruck, [this] { StopInput(*canvasGroup); });
    Listen(UIGamePlay::SaveSettingsPanel, [this] { SizeControls(corner); });
    SizeControls(corner);
}

void CharacterMovePanel::OfferToilet(bool offered) {
    FadeOpen(toiletPopUpPanel, offered, StopSeconds);
    enterTruckButton->OwnElement().ParentElement()->Set(":offer", offered);
}

void CharacterMovePanel::EnterTruck() {
    GamePlay::EnteredTruck.Raise();
    if (const auto& seated = CharacterManager::Instance->currentSittingCharacter) seated->Owner().SetActive(false);
}

void CharacterMovePanel::SetFreeDrivePosition() { NoteRig(); }

}  // namespace game
