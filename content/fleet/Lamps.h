// What all vehicles have of light besides their lamp glass: places for flares, and patches on the ground, bright and
// dark.
#pragma once

#include "content/kit/Kit.h"

namespace content {

// An object whose children are the given places on the left and their twins on the right, by turns.
Model& AddFlarePlaces(Model& parent, std::string_view name, const Line3& left, float yaw = 0);

// A switched-off patch of light that lies on the ground; the far end of its picture is along +z.
Model& AddGroundLight(Model& parent, std::string_view name, const char* material, vec3 center, vec2 size);

// The place of the dark patch below a vehicle that reaches from `front` to `rear`.
void AddGroundShade(Model& vehicle, float front, float rear);
// That patch by itself, 2 m long and wide.
Mesh BuildGroundShade();
// The same where it lies below this model: for pictures, and for what is never loaded.
Mesh GroundShadeBelow(const Model& vehicle);

}  // namespace content
