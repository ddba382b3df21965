// The kinds of view, for all who only want to know which one is shown.
#pragma once

#include "engine/object/Enum.h"

namespace game {

ENUM(VantCameraType, Free, CinematicMenu, CinematicTutorial, Inside, TPS, Orbit, Left, Right, Top, Cinematic, FrontRim,
     BackRim, GuardRoot, GuardHigh, GuardBull, YellowLight, BodyKit);

/// That of the camera director; Free in a scene without one. UIGamePlay.ChangedCamera announces a change.
VantCameraType ActiveCameraType();

}  // namespace game
