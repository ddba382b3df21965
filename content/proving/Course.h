// The proving ground while it is being made: its ground, its roads, and what stands beside them.
#pragma once

#include "content/kit/Mesh.h"
#include "content/proving/Places.h"
#include "content/world/plan/Cell.h"

namespace content::proving {

struct Patch {
    vec2 low, high;
};

struct Course {
    /// Metres to the nearest paving; negative on it.
    float Clearance(vec2 point) const;

    Mesh asphalt, gravel;
    Mesh structures;  // signs and their posts
    std::vector<world::Thing> things;
    Line3 cones;

    struct Lane {
        Line3 middle;
        float halfWidth;
    };
    std::vector<Lane> lanes;
    std::vector<Patch> patches;
};

/// Of a road at that point; the grass lies a little lower.
float RoadHeight(vec2 point);

Course LayOutCourse();
void Furnish(Course& course);

}  // namespace content::proving
