// What carries a road or covers it: bridges and tunnels.
#pragma once

#include "content/world/surfaces/Surfaces.h"

namespace content::world {

/// Between two samples of a way.
void AddBridgeDeck(const Way& way, int from, int to, int side, Fineness fineness, Surfaces& surfaces);
void AddTunnelTube(const Way& way, int from, int to, Fineness fineness, Surfaces& surfaces);

/// One sample's share of the piers, arches, towers and cables of its bridge.
void AddBridgeFrame(const Cell& cell, const Way& way, int sample, Fineness fineness, Mesh& mesh);
/// At the first sample in a tunnel, or the first after it.
void AddPortal(const Way& way, int sample, Fineness fineness, Surfaces& surfaces);

}  // namespace content::world
