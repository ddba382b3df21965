// A planned cell as the engine draws it and as wheels feel it.
#pragma once

#include "content/world/plan/Cell.h"
#include "engine/physics/HeightField.h"
#include "engine/render/landscape/LandscapeData.h"

namespace content::world {

inline constexpr const char* ModelsKey = "world/models";

/// All houses, props and plants, in the order that the cells count on.
engine::LandscapeModels BuildLandscapeModels();

/// Fine tiles only along the roads, coarse ones out to a horizon 16 km from the cell's middle.
engine::LandscapeData BuildLandscape(const Cell& cell);

/// The finest tiles of the landscape, to a little beyond the cell's edge: an arriving trailer stands there.
engine::HeightField BuildHeightField(const Cell& cell, const engine::LandscapeData& landscape);

}  // namespace content::world
