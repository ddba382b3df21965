// Tells a rainy windscreen where its wipers reach.
#pragma once

#include "game/vehicle/records/TruckProperties.h"

namespace game {

/// Gives the pane's material a mask: green where a blade passes, red at which share of its stroke.
void MarkWipedArea(const TruckVisibleParts& cab);

}  // namespace game
