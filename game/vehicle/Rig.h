// Moves a truck together with the trailer that hangs on it. Moving only one of them would tear the coupling.
#pragma once

#include "engine/object/Maths.h"

namespace game {

class MTC_CarControllerV3;

/// Stands the rig on that point of the ground: at rest, the trailer straight behind, the cameras following.
void PutRig(MTC_CarControllerV3& truck, engine::Vec3 ground, engine::Quat rotation);
/// Moves it as it is, with its speed and the angle of its trailer.
void ShiftRig(MTC_CarControllerV3& truck, engine::Vec3 offset);

}  // namespace game
