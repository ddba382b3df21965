// The inside of a cab. Its family (Cabin) gives the shapes and its trim the colours; Cabin.cpp puts the pieces together
// and lights them.
#pragma once

#include "content/fleet/trucks/Pieces.h"

namespace content {

struct Upholstery {
    Look upper, lower, lining, seat, stitch, inlay;
    uint32_t glow;  // of dials and screens
};
Upholstery UpholsteryOf(const TruckStyle& style);
// Knobs and handles. True metal would mirror the blue sky through the roof.
inline const Look Satin{Hex(0xC4C6C8), Made::Plastic};
inline const Look Moulded{Hex(0x303134), Made::Cloth};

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
Surface Cluster();  // the plate of the dials
Line2 ClusterOutline(Cabin cabin);
Model BuildInstruments(const TruckLayout& truck, Mesh& dials);  // needles and warning lamps; the rest goes to `dials`
void AddSmallGauge(Mesh& mesh, const TruckStyle& style, const Surface& surface, vec2 center, const char* unit,
                   float degrees);

// Adds "interior" with all that it holds.
void AddInterior(Model& cab, const TruckLayout& truck);
void AddDoorCard(Model& door, const TruckLayout& truck, float side);

}  // namespace content
