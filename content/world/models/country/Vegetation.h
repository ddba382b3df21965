// How each tree, each kind of wild ground and each crop of plan/country/Flora.h looks.
#pragma once

#include "content/kit/Mesh.h"
#include "content/world/plan/country/Flora.h"
#include "engine/render/landscape/LandscapeData.h"

namespace content::world {

/// Fills in plant models, plant kinds, floras and crops.
void AddVegetation(engine::LandscapeModels& models);

/// The ground of a field, as linear light.
Vec3 FieldColour(Crop crop);

}  // namespace content::world
