// What carries a road or covers it: bridges, tunnels, and the rails of a track.
#pragma once

#include "content/world/surfaces/Surfaces.h"

namespace content::world {

/// Between two samples of a way.
void AddBridgeDeck(const Way& way, int from, int to, int side, Fineness fineness, Mesh& mesh);
void AddTunnelTube(const Way& way, int from, int to, Fineness fineness, Mesh& mesh);
void AddRails(const Way& way, int from, int to, Fineness fineness, Mesh& mesh);

/// At one sample, if it is one that has them: piers, the pylons of a long bridge, a tunnel's portal.
void AddSupportsAndPortals(const Cell& cell, const Way& way, int sample, Fineness fineness, Mesh& mesh);

}  // namespace content::world
