// The surfaces and measures that follow from a truck's shape; every piece of the truck is placed by them.
#pragma once

#include "content/fleet/trucks/TruckShape.h"
#include "content/kit/Kit.h"
#include "content/kit/Trimmings.h"

namespace content {

struct TruckLayout {
    explicit TruckLayout(const TruckShape& shape);

    bool CabOver() const { return shape.body == Body::CabOver; }
    bool HighRoof() const { return shape.cab.roof > shape.cab.top + 0.4f; }
    float RearAxle(int index) const { return -shape.frame.wheelbase - float(index) * 1.32f; }
    float LastAxle() const { return RearAxle(shape.frame.rearAxles - 1); }
    bool AtLeast(Grade grade) const { return shape.grade >= grade; }
    Look Brightwork() const;  // of handles, frames and mouldings
    float Carpet() const { return std::max(shape.cab.sill - 0.64f, floor + 0.02f); }
    vec2 Handle() const;  // on the left half of the cab
    // A place in the cab: x as ever, y above the windscreen's sill, z before the windscreen's foot.
    vec3 InCab(vec3 p) const { return p + vec3(0, shape.cab.sill, shape.cab.front); }
    // Gives painted surfaces their place in a vinyl: u from the nose backwards, v from four metres down.
    void WrapPaint(Mesh& mesh) const;

    const TruckShape& shape;
    float floor;               // underside of the cab
    float nose;                // z of the bumper's front
    float back;                // z of the cab's back
    float end;                 // z of the frame's end
    float tanksFrom, tanksTo;  // z of the room between the wheels, front and back
    vec3 hitch;
    Shell cab;
    Shell bumper;  // of a cab-over: everything below the cab
    Shell bonnet;  // not used by a cab-over
    Shell wings;   // only of an Aero
    // Rectangles (u0, y0, u1, y1) on the left half of the cab
    vec4 screen, door, window;
    Line2 doorCut, windowCut;  // the true outlines within the last two
};

inline constexpr float DriverX = -0.56f;
inline constexpr float VinylLength = 2.75f;  // in cabs, each from the nose to the end of its collar

Line2 OutlineOf(vec4 rectangle, float radius);
// The grid lines that lie between two limits, with the limits.
std::vector<float> LinesBetween(const std::vector<float>& lines, float from, float to);

}  // namespace content
