// Tyres, rims and chains. All are one metre across, turn about x and show their outer side to the left (-x).
#pragma once

#include "content/kit/Kit.h"

namespace content {

// In the order of the rims' item numbers.
enum class RimStyle { Workhorse, Spokes, Star, Dish, Turbine, Twin, Crown, Blade, Lattice, Monarch };
inline constexpr int RimStyles = 10;

// A front wheel's rim bulges; the twin tyres of a rear wheel have a deep dish.
enum class Axle { Front, Rear };

struct RimMeshes {
    Mesh fixed;      // hub, nuts and what lies behind the spokes
    Mesh paintable;  // white: the material gives the colour
};

Mesh BuildTyre(Axle axle, int sides = 28);
RimMeshes BuildRim(RimStyle style, Axle axle, int sides = 28);
Mesh BuildWheel(RimStyle style, Axle axle, vec3 color, int sides = 20);  // tyre and rim in one, lit
Mesh BuildCarWheel(int spokes);                                          // few triangles
Mesh BuildLorryWheel();                                                  // as few: a dished steel rim
Mesh BuildTyreChain();

// Puts a wheel at both ends of an axle; `leftHub.x` is negative.
void AddWheelPair(Mesh& mesh, const Mesh& wheel, vec3 leftHub, float diameter = 1);

}  // namespace content
