// Clay for living things: shapes are distance fields that melt into each other, and are then cast into a light mesh.
#pragma once

#include "content/kit/Mesh.h"

namespace content::people {

using glm::mix;
using Distance = std::function<float(vec3)>;  // metres to the surface, negative inside

// Both shapes together, with a soft seam.
inline float Melt(float a, float b, float soft) {
    const float nearness = std::max(soft - std::abs(a - b), 0.f) / soft;
    return std::min(a, b) - nearness * nearness * soft * 0.25f;
}
inline float Carve(float a, float without, float soft) { return -Melt(-a, without, soft); }
inline float Common(float a, float b, float soft) { return -Melt(-a, -b, soft); }

inline float Ball(vec3 p, vec3 centre, float radius) { return glm::distance(p, centre) - radius; }

inline float Egg(vec3 p, vec3 centre, vec3 radii) {
    const vec3 scaled = (p - centre) / radii;
    const float size = glm::length(scaled);
    const float steepness = glm::length(scaled / radii);
    return steepness < 1e-6f ? -std::min({radii.x, radii.y, radii.z}) : size * (size - 1) / steepness;
}

// A thick line that tapers.
inline float Limb(vec3 p, vec3 from, vec3 to, float fromRadius, float toRadius) {
    const vec3 way = to - from;
    const float share = std::clamp(glm::dot(p - from, way) / glm::dot(way, way), 0.f, 1.f);
    return glm::length(p - from - way * share) - mix(fromRadius, toRadius, share);
}

inline float Slab(vec3 p, vec3 centre, vec3 half, float round) {
    const vec3 beyond = glm::abs(p - centre) - half + round;
    return glm::length(glm::max(beyond, 0.f)) + std::min(std::max({beyond.x, beyond.y, beyond.z}), 0.f) - round;
}

// What is alike on both sides is written for the right one.
inline vec3 Folded(vec3 p) { return {std::abs(p.x), p.y, p.z}; }
inline float Band(float value, float middle, float half) { return std::abs(value - middle) - half; }

// Where `inside` is negative the surface looks different. The edge is cut into the mesh, so it needs no texture.
struct Dye {
    enum Kind {
        Colour,
        Sleeve,  // a colour, whose points are marked by uv.x = 1
        Hole,
        Guide,  // only cuts: it has to run along the middle of each stripe that is narrower than a triangle
    };

    Distance inside;
    Look look;
    Kind kind = Colour;
};

struct Mould {
    Bounds box;
    float cell;     // metres: the smallest detail
    int triangles;  // before the dyes are cut in
};

// Normals come from the field, so that few triangles shade like many.
void Cast(Mesh& mesh, const Distance& shape, const Mould& mould, const Look& look, const std::vector<Dye>& dyes = {});

// The z of the surface as seen from ahead.
float FrontAt(const Distance& shape, vec2 place);

}  // namespace content::people
