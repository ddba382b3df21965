// Events: the tutorial screens.
#pragma once

#include "game/core/Registry.h"

namespace game::Vant::Events::UITutorial {

EVENT(ShowTutorialWelcomePanel);
EVENT(LetsStartButton);
EVENT(CloseCreateUser);
EVENT(CloseCreateUserNameIndicators);
EVENT(ShowTutorialUserCreatedPanel);
EVENT(CloseTutorialUserCreatedPanel);
EVENT(ShowSelectCityPanel);
EVENT(CloseSelectCityPanel);
EVENT(ShowGarageTakenPanel);
EVENT(ShowTutorialSelectCharacterConfirmPanel);
EVENT(CloseTutorialSelectCharacterConfirmPanel);
EVENT(ShowTutorialSelectTruckConfirmPanel);
EVENT(CloseTutorialSelectTruckConfirmPanel);
EVENT(ShowTutorialSelectCompanyLogoConfirmPanel);
EVENT(CloseTutorialSelectCompanyLogoConfirmPanel);
EVENT(ShowTutorialCreateProfileSelectionPanel);
EVENT(CloseTutorialCreateProfileSelectionPanel);
EVENT(ShowTutorialSelectCountryConfirmPanel);
EVENT(CloseTutorialSelectCountryConfirmPanel);
EVENT(ShowTutorialSelectCityConfirmPanel);
EVENT(CloseTutorialSelectCityConfirmPanel);
EVENT(StartCreateProfileSelectCharacterButtonAnimation);
EVENT(StopCreateProfileSelectCharacterButtonAnimation);
EVENT(StartCreateProfileSelectTruckButtonAnimation);
EVENT(StopCreateProfileSelectTruckButtonAnimation);
EVENT(StartCreateProfileSelectCompanyLogoButtonAnimation);
EVENT(StopCreateProfileSelectCompanyLogoButtonAnimation);
EVENT(ShowGarageCreatedPanel);
EVENT(ShowSelectMissionPanel);
EVENT(ShowModeSelectionPanel);
EVENT(ShowMissionListPanel);
EVENT(ShowStartMissionPanel);
EVENT(ShowCharacterControlPanel);
EVENT(ShowGarageArrows);
EVENT(ShowStartEngineButtonPanel);
EVENT(ShowTruckControlPanel);
EVENT(CloseTruckControlPanel);
EVENT(ShowFollowNavigationPanel);
EVENT(CloseFollowNavigationPanel);
EVENT(ShowUseMirrorPanel);
EVENT(CloseUseMirrorPanel);
EVENT(CloseUseNavigationPanel);
EVENT(ShowMissionCompletedPanel);
EVENT(CloseMissionCompletedPanel);
EVENT(ShowProfileSettingsPanel);
EVENT(ShowOpenTalentPanel);
EVENT(ShowUpgradeTalentPanel);
EVENT(ShowConfirmTalentPanel);
EVENT(ShowBackMenuPanel);
EVENT(ShowOpenShowroomPanel);
EVENT(ShowSelectTruckEuropePanel);
EVENT(ShowSelectTruckAmericaPanel);
EVENT(ShowBuyTruckPanel);
EVENT(ShowBuyTruckConfirmPanel, std::string);  // itemId
EVENT(ShowBuyTruckClosePanel);
EVENT(ShowDailyLoginPanel);
EVENT(CloseAllPanel);

}  // namespace game::Vant::Events::UITutorial
