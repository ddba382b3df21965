// A cab, bumper, bonnet or car body: a stack of level slices with round front corners, whose surface is unrolled.
#pragma once

#include "content/kit/Mesh.h"

namespace content {

// A point of the surface is (metres around from the middle of the front, height). The first number grows to the right
// of somebody who looks at the front, which is the vehicle's left side (-x), and goes on to the middle of the back.
class Shell {
public:
    struct Slice {
        float y;
        float front;   // z of the middle of the front
        float half;    // half the width
        float corner;  // radius of the front corners
        float back;    // z of the back
    };
    struct Form {
        float bow = 0.08f;   // how far the front falls back towards its sides
        float soft = 0.05f;  // height over which each edge of the profile is rounded
        float drop = 0;      // how much lower the top is at the front than at the back
        float taper = 0;     // share of its width that it loses towards the front
    };

    struct Arch {
        float z, y, radius;
    };

    Shell(std::vector<Slice> bottomToTop, Form form);

    float Across() const { return across; }  // where the front's corner begins
    float Corner(float share) const { return across + around * share; }
    float Side(float behind = 0) const { return across + around + behind; }
    float Back(float inwards = 0) const { return Side(along) + inwards; }
    float Bottom() const { return slices.front().y; }
    float Top() const { return slices.back().y; }

    Slice Cut(float y) const;
    vec3 At(vec2 p) const;
    float AroundAt(float z, float y) const;  // the place on the side that lies at this z
    Surface Outside() const;
    Surface Inside(float by = 0.05f) const;

    // Grid lines that catch every bend of the left half.
    std::vector<float> Columns() const;
    std::vector<float> Rows() const;
    // The left half; Mesh::Mirror makes the other.
    void Wall(Mesh& mesh, const Look& look, const std::vector<vec4>& holes = {}) const;
    void ArchedWall(Mesh& mesh, const Look& look, const std::vector<Arch>& wheels) const;
    void Roof(Mesh& mesh, const Look& look) const { Lid(mesh, look, Top(), 1); }
    void Floor(Mesh& mesh, const Look& look) const { Lid(mesh, look, Bottom(), -1); }

private:
    Slice Straight(float y) const;
    void Lid(Mesh& mesh, const Look& look, float y, float up) const;

    std::vector<Slice> slices;
    Form form;
    float across, around, along;  // metres of half the front, of a corner and of a side
};

}  // namespace content
