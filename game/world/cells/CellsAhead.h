// Tells whoever delivers the map where the player may soon come.
#pragma once

#include "game/records/Enumerations.h"
#include "game/records/Values.h"

namespace game {

/// While the company is founded there.
void ExpectCellOf(CityType city);

/// From the hub a new player sets out for his first drive, which has to begin soon. From then on he may go anywhere.
void ExpectCellsAround(SerializeVector2Int cell);

}  // namespace game
