// The whole world from above: relief, woods, water, towns and roads, without any words.
#pragma once

#include "content/world/plan/Cell.h"
#include "engine/render/ImageData.h"

namespace content::world {

/// It covers the 8 by 5 cells exactly, with north at the top.
engine::ImageData DrawMapPicture(const std::vector<Cell>& cells);

}  // namespace content::world
