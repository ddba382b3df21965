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
Mesh BuildRoof(const TruckLayout& truck, TruckLamps& lamps);  // what stands over the windscreen
Mesh BuildNose(const TruckLayout& truck, TruckLamps& lamps);  // bumper, bonnet, grille and head lamps
Mesh BuildFrame(const TruckLayout& truck, TruckLamps& lamps);
Mesh BuildTail(const TruckLayout& truck, TruckLamps& lamps);  // mudguards and rear lamps
Mesh BuildDoor(const TruckLayout& truck, float side);         // side is -1 for the left one
// uv runs from 0 to 1. No corner lies further from the next than `pitch`: what a driver sees of the pane that he looks
// through is worked out at its corners.
inline constexpr float DriversPitch = 0.07f;
Mesh BuildPane(const TruckLayout& truck, vec4 rectangle, const Look& look, float depth, float pitch = 1);
std::vector<Line2> Stripes(const TruckLayout& truck);    // outlines of second colour on the left half of the cab
mat4 MirrorPlace(const TruckLayout& truck, float side);  // z looks out of the glass
inline constexpr vec2 MirrorSize{0.215f, 0.50f};
vec3 FuelCap(const TruckLayout& truck);
Line3 StepPlaces(const TruckLayout& truck);  // below the driver's door, from the ground up
void AddNumberPlate(Mesh& mesh, const TruckLayout& truck, const Surface& surface, vec2 center);

inline constexpr float WallThickness = 0.05f;
// The edge of the cab's wall along an opening on its left side; it looks into the opening, or out of it for a door.
void AddJamb(Mesh& mesh, const TruckLayout& truck, const Line2& outline, bool ofDoor);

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
