#include "game/vehicle/trailer/GizmosJoint.h"

namespace game {

REGISTER_COMPONENT(GizmosJoint);

void GizmosJoint::Enabled() { Owner().tag = "TrailerJoint"; }

}  // namespace game
