// What vehicles ask of the rest of the game. Each question has an answer in scenes without a player, too.
//
// game/vehicle makes trucks and trailers move:
//
//   assembly/   turns a model and its row of numbers into something that drives: start with Assembly.h
//   physics/    the controller (engine, gears, steering), its wheels, the sprung chassis, the trailer's weight
//   input/      from the events of the driving screen to the controller's pedals
//   trailer/    coupling, the drop area, release
//   sensor/     the box that goes with the player, and tells what he touches
//   driver/     who walks, gets in and sits at the wheel
//   cab/        wipers, windows, mirrors, warning lamps, and who sits there
//   lights/     the lamps of truck and trailer
//   sound/      engine, tyres, and what clicks and hums in the cab
//   records/    what a spawned truck shows to everybody else
//
// Screens raise events, and CarInputListener writes the controller's inputs from them; only the arrows write the
// steering themselves (input/TouchControls.h). The controller works out gear, clutch and steering in each physics step,
// and in each frame every wheel fetches its torque and brake.
#pragma once

#include "game/core/PayloadEnums.h"
#include "records/player/Profile.h"
#include "records/player/Settings.h"

namespace game {

class MTC_CarControllerV3;

// The player's own records, or, where nobody has logged in, a guest's. All but the backend's floor reads them here.

ProfileGame& PlayerDrive();
ProfileGeneral& PlayerProfile();
GeneralSettings& PlayerGeneralSettings();
ControlSettings& PlayerControlSettings();
SoundSettings& PlayerSoundSettings();

/// None in a scene that is not one of the game's own.
VantSceneType CurrentSceneType();
/// The scene of the drives is loaded.
bool IsInDrive();
/// (0, 0) without one. From the moment in which another is asked for, it is that one.
SerializeVector2Int PresentCell();
bool IsShowroomActive();
/// The camera looks out of the driver's eyes. On foot it doesn't, though the truck's view may still be that one.
bool IsViewFromCab();
bool IsOnlineMission();
/// A saved mission is being put back together.
bool IsContinuingMission();
/// Null if none is spawned.
MTC_CarControllerV3* PlayerTruck();

}  // namespace game
