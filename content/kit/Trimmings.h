// Finer shapes than those of a Mesh: beads, cushions, and walls with openings that are no rectangles.
#pragma once

#include "content/kit/Mesh.h"

namespace content {

// A rounded strip along a line on a surface, of four triangles a piece: slats, piping, mouldings.
void AddBead(Mesh& mesh, const Look& look, const Surface& surface, const Line2& line, float width, float raise);
// A box that is round all over; its ends lie along z.
void AddCushion(Mesh& mesh, const Look& look, const mat4& place, vec3 size, float radius);

Line2 Corners(vec4 rectangle);                    // of (u0, v0, u1, v1), counter-clockwise
Line2 Closed(Line2 outline);                      // as a line that comes back to its start
Line2 Divided(const Line2& line, float longest);  // with more points, so that it can follow a bent surface

// These take outlines that bulge outwards everywhere, and give such.
Line2 Overlap(const Line2& outline, const Line2& other);
std::vector<Line2> Without(vec4 rectangle, const Line2& hole);

// Fills an outline on a surface that bends only at these rows. Neighbours meet without cracks.
void AddFacets(Mesh& mesh, const Look& look, const Surface& surface, const Line2& outline,
               const std::vector<float>& rows, float lift = 0);

// Upright metal would mirror nothing but the road: this tips it towards the horizon and the sky.
void TipMetalToTheSky(Mesh& mesh);

}  // namespace content
