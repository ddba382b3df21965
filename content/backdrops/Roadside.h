// What stands beside the road of the photographs.
#pragma once

#include "engine/object/Object.h"

namespace content {

/// `lane` is the middle of the right lane and looks along it. A dry land gets palms, and few of them.
void PlantRoadside(engine::Object& lane, bool dry);

}  // namespace content
