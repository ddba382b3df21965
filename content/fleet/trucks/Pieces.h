// The pieces of a truck; Truck.cpp puts them together. All are given in the truck's space.
#pragma once

#include "content/fleet/trucks/TruckLayout.h"

namespace content {

// Places of lamps on the left side, noted while they are modelled.
struct TruckLamps {
    vec3 head{0}, frontSignal{0}, brake{0}, rearSignal{0}, reverse{0};
    Line3 white, orange;
};

Mesh BuildCab(const TruckLayout& truck, TruckLamps& lamps);   // without doors and glass
Mesh BuildNose(const TruckLayout& truck, TruckLamps& lamps);  // bumper, bonnet, grille and head lamps
Mesh BuildFrame(const TruckLayout& truck, TruckLamps& lamps);
Mesh BuildDoor(const TruckLayout& truck, float side);                                     // side is -1 for the left one
Mesh BuildPane(const TruckLayout& truck, vec4 rectangle, const Look& look, float depth);  // uv runs from 0 to 1
mat4 MirrorPlace(const TruckLayout& truck, float side);                                   // z looks out of the glass
inline constexpr vec2 MirrorSize{0.215f, 0.50f};
vec3 FuelCap(const TruckLayout& truck);
Line3 StepPlaces(const TruckLayout& truck);  // below the driver's door, from the ground up

// Inside. Colours of one trim:
struct Upholstery {
    Look upper, lower, lining, seat, stitch, inlay;
};
Upholstery UpholsteryOf(const TruckStyle& style);
// Knobs and handles. True metal would mirror the blue sky through the roof.
inline const Look Satin{Hex(0xB4B6B8), Made::Plastic};

Mesh BuildLining(const TruckLayout& truck);
Mesh BuildDoorCard(const TruckLayout& truck);  // of the left door
Mesh BuildFurniture(const TruckLayout& truck);
Mesh BuildDashboard(const TruckLayout& truck);
void AddInstruments(Model& cab, Mesh& dashboard, const TruckLayout& truck);  // dials with needles and warning lamps
void AddSteering(Model& cab, const TruckLayout& truck);
void AddWindscreenParts(Model& cab, const TruckLayout& truck);  // wipers, blind, rain and insects

inline constexpr float CloseBy = 9;  // metres within which the small things of a cab are drawn
// It casts no shadow and is drawn only from near by.
Model& MakeSmall(Model& part, float seenWithin = CloseBy);

// In the cab's own measure (TruckLayout::InCab)
inline constexpr vec3 DriverEye{DriverX, 0.42f, -1.40f};
inline constexpr vec3 DriverHips{DriverX, -0.30f, -1.28f};
inline constexpr vec3 SteeringHub{DriverX, -0.015f, -0.88f};
inline constexpr vec3 SteeringAxis{0, 0.66063f, -0.75071f};  // from the hub to the driver

}  // namespace content
