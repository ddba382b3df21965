// Knows at which step of the tutorial the player stands.
#pragma once

#include "game/core/Manager.h"

namespace game {

ENUM(TutorialLocalState, None, Welcome, CreateUser, UserCreated, SelectCity, GarageTaken, GarageCreated, SelectMission,
     SelectQuickMission, SelectMissionFromList, StartMissionPanel, CharacterControl, StartEngine, TruckControl,
     FollowNavigation, UseMirror, UseNavigation, MissionCompleted, ProfileSettings, TalentPage, UpgradeTalent, Confirm,
     BackMenu, Showroom, SelectTruck, BuyTruck, BuyTruckConfirm, BuyTruckClose, DailyLogin, Done);

class TutorialManager final : public ManagerOf<TutorialManager> {
public:
    /// A step has the player's attention, so nothing else should open by itself.
    bool IsGuiding() const { return currentTutorialLocalState == TutorialLocalState::SelectMission; }

    TutorialLocalState currentTutorialLocalState = TutorialLocalState::None;  // never saved
};

}  // namespace game
