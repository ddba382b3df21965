// Flat outlines and paths in space: what shapes are drawn from.
#pragma once

#include <array>

#include "content/kit/Numbers.h"

namespace content {

using Line2 = std::vector<vec2>;
using Line3 = std::vector<vec3>;

// A polygon with round corners; no piece is longer than `longest`, so that it can follow a bent surface.
Line2 Round(const Line2& corners, float radius, int steps = 4, float longest = 0.25f);
Line2 Rect(vec2 center, vec2 size, float radius, int steps = 4);
Line2 Circle(vec2 center, float radius, int sides = 20);
Line2 Arc(vec2 center, float radius, float fromDegrees, float toDegrees, int steps);
Line2 Shrink(const Line2& outline, float by);  // negative grows it
Line2 Joined(Line2 first, const Line2& second);
Line3 Bend(const Line3& corners, float radius, int steps = 4);  // an open path with round corners

float Area(const Line2& outline);  // positive when it runs counter-clockwise
vec2 Middle(const Line2& outline);

// Triangles that fill an outline, which may be hollow but must not cross itself.
std::vector<std::array<uint32_t, 3>> Triangulate(const Line2& outline);

}  // namespace content
