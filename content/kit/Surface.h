// A piece of surface that panels, seams and text can be laid on: flat metres to a point in space.
#pragma once

#include <functional>

#include "content/kit/Numbers.h"

namespace content {

// It faces whoever sees its first number grow to the right and its second one upwards.
struct Surface {
    std::function<vec3(vec2)> at;
    float side = 1;  // -1 faces the other way

    vec3 Normal(vec2 p) const;
    vec3 Above(vec2 p, float height) const { return at(p) + Normal(p) * height; }
};

Surface Flat(vec3 origin, vec3 right, vec3 up);  // a plane; right and up as its reader sees them
Surface Facing(vec3 origin, vec3 normal);        // the upright plane that looks this way; lying ones read towards +z
Surface Lift(const Surface& surface, float by);  // further out: text on a panel, a stripe on a door
Surface Reversed(const Surface& surface);        // its back

}  // namespace content
