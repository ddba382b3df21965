// The models of one truck, with the objects that Names.h lists.
#pragma once

#include "content/fleet/trucks/TruckLayout.h"

namespace content {

struct TruckModels {
    Model root;
    Model visual;
    Mesh stockKit;
    Mesh bare;     // all that is seen from afar in one mesh, with wheels
    Mesh outside;  // the same with the stock kit
};

TruckModels BuildTruck(const TruckShape& shape);

// The same mesh with paint and second colour written into its vertices: for a truck that nobody repaints.
Mesh Painted(Mesh mesh, vec3 paint, vec3 accent);

}  // namespace content
