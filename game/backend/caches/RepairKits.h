// The player's repair kits, each of which pays its share of a few accidents.
#pragma once

namespace game::RepairKits {

/// Of the next accident's fine, if so many others are still to be reported; 0 without a kit.
float NextShare(int unreportedAccidents);
void Use(int accidents);

}  // namespace game::RepairKits
