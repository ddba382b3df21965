// The stripes with which each truck leaves the works.
#include "content/fleet/trucks/Pieces.h"

namespace content {

std::vector<Line2> Stripes(const TruckLayout& truck) {
    const CabShape& shape = truck.shape.cab;
    const float front = truck.cab.Side();
    const float back = truck.cab.Back(-0.025f);
    const float behind = truck.door.z + 0.06f;
    const float floor = truck.floor;
    const float sill = shape.sill;
    const float high = shape.roof - 0.2f;
    switch (truck.shape.style.livery) {
        case Livery::Band:
            return {{{front - 0.12f, sill - 0.37f},
                     {back, sill - 0.37f},
                     {back, sill - 0.19f},
                     {front - 0.05f, sill - 0.25f}},
                    {{front - 0.14f, sill - 0.43f},
                     {back, sill - 0.44f},
                     {back, sill - 0.40f},
                     {front - 0.13f, sill - 0.40f}}};
        case Livery::Sweep:
            return {
                {{front + 0.1f, floor}, {front + 0.7f, floor}, {behind + 0.1f, sill - 0.36f}, {behind, sill - 0.2f}},
                {{behind + 0.1f, sill - 0.36f},
                 {back, shape.top - 0.4f},
                 {back, shape.top + 0.2f},
                 {behind, sill - 0.2f}},
                {{front + 0.85f, floor},
                 {front + 0.98f, floor},
                 {behind + 0.18f, sill - 0.44f},
                 {behind + 0.15f, sill - 0.4f}},
                {{behind + 0.18f, sill - 0.44f},
                 {back, shape.top - 0.64f},
                 {back, shape.top - 0.52f},
                 {behind + 0.15f, sill - 0.4f}}};
        case Livery::Skirt:
            return {{{front - 0.1f, floor}, {back, floor}, {back, sill - 0.2f}, {front, floor + 0.22f}},
                    {{front + 0.02f, floor + 0.26f},
                     {back, sill - 0.15f},
                     {back, sill - 0.11f},
                     {front + 0.03f, floor + 0.28f}}};
        case Livery::Roof:
            return {{{front, shape.top + 0.2f}, {back, shape.top + 0.05f}, {back, high}, {front, shape.top + 0.3f}},
                    {{behind + 0.1f, shape.top + 0.02f}, {back, shape.top - 0.14f}, {back, shape.top - 0.04f}}};
        case Livery::Cap: {
            const float round = truck.cab.Back(shape.half);
            return {Corners({0, shape.top + 0.1f, round, shape.roof}),
                    Corners({front, floor + 0.08f, back, floor + 0.16f})};
        }
        case Livery::Coachline: {
            std::vector<Line2> lines;
            for (vec2 line : {vec2(0.26f, 0.05f), vec2(0.34f, 0.018f)}) {  // below the sill, and thickness
                const vec2 knee(behind + line.x - 0.3f, sill - line.x), end(back, shape.top - line.x * 2);
                const vec2 up(0, line.y);
                lines.push_back({{front, knee.y - 0.16f}, knee - up, knee});
                lines.push_back({knee - up, end - up * 3.f, end, knee});
            }
            return lines;
        }
        case Livery::Slashes: {
            std::vector<Line2> slashes;
            const float lean = (back - behind) * 0.4f;
            for (float i : {0.f, 1.f, 2.f}) {
                const float u = behind + (back - behind) * 0.21f * i;
                const float width = (back - behind) * (0.15f - 0.045f * i);
                slashes.push_back({{u, floor}, {u + width, floor}, {u + width + lean, high}, {u + lean, high}});
            }
            return slashes;
        }
        case Livery::Racing:
            return {{{front - 0.1f, floor}, {back, floor}, {back, sill - 0.02f}, {front + 0.3f, sill - 0.14f}},
                    {{behind, sill - 0.1f}, {back, sill - 0.1f}, {back, high}, {behind + 0.25f, high}},
                    {{0.08f, shape.top + 0.06f}, {0.4f, shape.top + 0.06f}, {0.4f, shape.roof}, {0.08f, shape.roof}}};
    }
    return {};
}

}  // namespace content
