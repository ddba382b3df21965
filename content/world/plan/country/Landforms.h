// What the table of heights is too coarse for: hills, crests, table mountains, dunes, cliffs and the volcano's cone.
#pragma once

#include <optional>

#include "content/world/plan/country/Country.h"

namespace content::world {

/// The country before banks and river beds are cut. `clear` is metres to the nearest road, lot or river, up to
/// RoadNet::Sight: the forms die down towards them.
float FreeHeight(const Country& country, Vec2 point, float clear);

/// Quarries and mines are dug in benches.
float WithBenches(const Country& country, Vec2 point, float height);

/// Sharp ridges with round valleys between, at most 1.
float Ridges(Vec2 point, int octaves);

std::optional<Vec2> CraterOf(const Country& country);
/// Metres from the middle of the volcano's crater; far away where there is none.
float FromCrater(const Country& country, Vec2 point);

}  // namespace content::world
