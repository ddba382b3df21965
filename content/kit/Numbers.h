// Colours, repeatable chance, noise and placements for recipes.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/object/Maths.h"

namespace content {

using namespace engine;
using glm::mat3;
using glm::mat4;
using glm::vec2;
using glm::vec3;
using glm::vec4;

vec3 Hex(uint32_t rgb);                // 0xRRGGBB as linear light
float Chance(uint32_t seed);           // 0..1, always the same for one seed
float Noise(vec2 p);                   // -1..1, smooth
float Hills(vec2 p, int octaves = 5);  // fractal noise, about -1..1
inline float Smooth(float from, float to, float x) { return glm::smoothstep(from, to, x); }

// `pieces` + 1 evenly spaced numbers, both ends included.
std::vector<float> Steps(float from, float to, int pieces);

// A place; yaw turns clockwise seen from above (z towards x).
mat4 At(vec3 position, float yaw = 0);
mat4 Turned(float degrees, vec3 axis);
mat4 Scaled(vec3 factors);
inline vec3 Placed(const mat4& place, vec3 point) { return vec3(place * vec4(point, 1)); }

// A lathe turns about x. These stand it up or point it ahead.
inline const mat4 Upright{0, 1, 0, 0, -1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};  // x -> y
inline const mat4 Forward{0, 0, 1, 0, 0, 1, 0, 0, -1, 0, 0, 0, 0, 0, 0, 1};  // x -> z

}  // namespace content
