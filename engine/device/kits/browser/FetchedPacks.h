// Packs that the page fetches while the game runs.
#pragma once

#include "engine/device/kits/Kits.h"

namespace engine {

std::unique_ptr<PackService> MakeFetchedPacks();

}  // namespace engine
