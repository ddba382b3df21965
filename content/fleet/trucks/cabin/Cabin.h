// The inside of a cab. Its family (Cabin) gives the shapes and its trim the colours; Cabin.cpp puts the pieces together
// and lights them.
#pragma once

#include "content/fleet/trucks/Pieces.h"

namespace content {

struct Upholstery {
    Look upper, lower, lining, seat, stitch;
    Look pad, inlay;  // the dashboard's brow, and the band below it
    uint32_t glow;    // of dials and screens
};
Upholstery UpholsteryOf(const TruckStyle& style);
inline Look Leather(uint32_t rgb) { return {Hex(rgb), Made::Leather}; }
inline const Look Satin{Hex(0xB0B2B6), Made::Metal};
inline const Look Moulded = Leather(0x222326);  // grained plastic

// A padded panel, sewn in the manner of its family.
void AddPadding(Mesh& mesh, const TruckStyle& style, const Look& look, const Surface& surface, vec4 rectangle);
void AddStroke(Mesh& mesh, const Look& look, const Surface& surface, vec2 from, vec2 to, float width, float raise);

// In the truck's space
Mesh BuildLining(const TruckLayout& truck);
Mesh BuildDoorCard(const TruckLayout& truck);  // of the left door
Mesh BuildHeader(const TruckLayout& truck);    // the shelf over the windscreen
Mesh BuildFurniture(const TruckLayout& truck);
void AddSteering(Model& cab, const TruckLayout& truck);

// In the cab's own measure
Mesh BuildDashboard(const TruckLayout& truck);
Mesh BuildNavigation(const TruckLayout& truck);         // the pane for its map; empty without a large screen
void AddBinnacle(Mesh& mesh, const TruckStyle& style);  // the hood over the dials
Surface Cluster();                                      // the plate of the dials
Line2 ClusterOutline(Cabin cabin);
Model BuildInstruments(const TruckLayout& truck, Mesh& dials);  // needles and warning lamps; the rest goes to `dials`
void AddSmallGauge(Mesh& mesh, const TruckStyle& style, const Surface& surface, vec2 center, const char* unit,
                   float degrees);

// Adds "interior" with all that it holds.
void AddInterior(Model& cab, const TruckLayout& truck);
void AddDoorCard(Model& door, const TruckLayout& truck, float side);

}  // namespace content
