// A whole trailer with the objects that Names.h lists, and the wheels that are put on it when it is spawned.
#pragma once

#include "content/fleet/trailers/TrailerShape.h"

namespace content {

Model BuildTrailer(const TrailerShape& shape);
Mesh BuildTrailerWheel(int kind);  // its outer side looks to +x
Mesh WithWheels(const Model& trailer);

}  // namespace content
