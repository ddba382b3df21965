// How far the player has come: with the profile, the tutorial and the saved drive.
#pragma once

#include "records/Record.h"

namespace records {

ENUM(ProfileState, None, Login, Create, Tutorial, Done);
ENUM(TutorialState, None, Create, QuickMission, TalentUp, TruckBuy, DailyLogin, Done);
ENUM(ProfileGameState, None, Selected, InGame);
ENUM(ProfileGameCharacterState, None, InTruck, OnWay);
ENUM(ProfileGameTruckState, None, Running, Overthrown);
ENUM(ProfileGameTrailerState, None, Connected, NotConnected);
ENUM(ProfileMissionStartType, None, Normal, FastTravel, FreeDriveGoMission);

}  // namespace records
