// The reflectors of barriers, which shine at night as their materials say.
#pragma once

#include "engine/render/DrawList.h"
#include "engine/render/landscape/LandscapeData.h"

namespace engine {

/// A dot in the "_Color" of its barrier's material, as bright as that one's "_EmissionColor". It never shrinks below a
/// few pixels, so that a row of them shows where the road goes.
void AddReflector(const LandscapeModels::Lamp& reflector, std::span<const Handle<Material>> barriers, const View& view,
                  DrawList& list);

}  // namespace engine
