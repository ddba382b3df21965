// Stone that stands free of the ground.
#pragma once

#include "content/world/models/Prop.h"

namespace content::world {

/// Rings of (radius, height) from below; the last one closes it.
struct RockShape {
    Line2 rings;
    int around;
    float ragged = 0.25f;  // how far a corner strays, as a share of its radius
    float lean = 0;        // metres to the side for each metre up
    float split = 0;       // how deep cracks have cut it into flat faces, as a share of its radius
};

inline const RockShape Boulder{
    {{0.95f, -0.5f}, {1.06f, 0.04f}, {0.97f, 0.3f}, {0.78f, 0.56f}, {0.44f, 0.78f}, {0, 0.87f}},
    9,
    0.16f,
    0.15f,
    0.36f};

/// Its edges are worn, and its grain is that of the ground.
void AddRock(Prop& prop, const RockShape& shape, const Mat4& place, int seed,
             const Look& look = {Vec3(1), Made::Ground});

}  // namespace content::world
