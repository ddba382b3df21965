// Grilles and head lamps, which any surface of a truck's front can wear.
#pragma once

#include "content/fleet/trucks/Pieces.h"

namespace content {

// An opening whose two halves are alike.
struct Opening {
    vec2 At(float across, float up) const;  // across runs from -1 to 1, up from 0 to 1
    float Height() const { return edge.back().y - edge.front().y; }
    Line2 Outline() const;

    Line2 edge;  // (half its width, height), from the bottom up
};

void AddGrille(Mesh& mesh, const Surface& face, const Opening& opening, const FaceShape& shape, int count);
// `inner` is the lower corner towards the truck's middle.
void AddHeadLamp(Mesh& mesh, const Surface& surface, HeadLamp style, vec2 inner, float width, TruckLamps& lamps);
// A reflector bowl with its lens: by day a lamp is mostly chrome and shadow.
void AddProjector(Mesh& mesh, const Surface& surface, vec2 center, float radius);

}  // namespace content
