// Tells whoever delivers the map where the player may soon come, and lets him set out only when it is there.
#pragma once

#include <functional>

#include "records/player/MissionOffers.h"

namespace game {

/// While the company is founded there, or a truck is chosen for it.
void ExpectCellOf(CityType city);

/// From the hub a new player sets out for his first drive, which has to begin soon. From then on he may go anywhere.
void ExpectCellsAround(SerializeVector2Int cell);

// Whatever leads to another cell begins by one of these, and is ordered, paid and noted inside `setOut`: at once where
// the land is here, else when it has come, and never if the player would rather stay.

/// One that the map lacks is the backend's business.
void SetOutFor(CityType city, std::function<void()> setOut);
/// For a drive that begins where that load waits; without a load it goes on where the truck stands.
void SetOutFor(const Shared<MissionData>& load, std::function<void()> setOut);

}  // namespace game
