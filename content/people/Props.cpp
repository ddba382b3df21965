#include "content/people/Props.h"

namespace content::people {
namespace {

Look Steel() { return {Hex(0xB4BABF), Made::Metal}; }

}  // namespace

Mesh Spanner() {
    const Line2 jaws{{0.145f, -0.022f}, {0.185f, -0.036f}, {0.215f, -0.024f}, {0.180f, -0.012f},
                     {0.180f, 0.012f},  {0.215f, 0.024f},  {0.185f, 0.036f},  {0.145f, 0.022f}};
    Mesh mesh;
    mesh.Box(Steel(), {0, 0, 0.035f}, {0.010f, 0.026f, 0.24f}, 0.004f);
    mesh.Prism(Steel(), jaws, -0.006f, 0.006f, 0.002f);
    mesh.Lathe(Steel(), {{0.006f, 0.012f}, {0.006f, 0.026f}, {-0.006f, 0.026f}, {-0.006f, 0.012f}, {0.006f, 0.012f}},
               16, At({0, 0, -0.098f}));
    return mesh;
}

Mesh Shovel() {
    Mesh mesh;
    mesh.Tube({Hex(0xB08A52), Made::Matt}, {{0, 0, -0.52f}, {0, 0, 0.5f}}, 0.017f);
    mesh.Tube(Steel(), {{0, 0, 0.4f}, {0, 0, 0.53f}}, 0.021f);
    mesh.Sheet(Steel(), {{0.5f, 0}, {0.6f, -0.025f}, {0.78f, 0.01f}}, -0.11f, 0.11f, 0.005f);
    return mesh;
}

Mesh Clipboard() {
    Mesh mesh;
    mesh.Box({Hex(0x6B4A2E), Made::Plastic}, {0, -0.03f, 0.10f}, {0.008f, 0.22f, 0.30f}, 0.003f);
    mesh.Box({Hex(0xF5EDDC), Made::Matt}, {0, -0.03f, 0.095f}, {0.012f, 0.195f, 0.27f}, 0.001f);
    // A list with its ticks, which reads from either side.
    for (const float along : Steps(0.03f, 0.19f, 5)) {
        mesh.Box({Hex(0x8A8C8E), Made::Matt}, {0, -0.015f, along}, {0.013f, 0.125f, 0.006f}, 0);
        mesh.Box({Hex(0xE2571E), Made::Matt}, {0, -0.1f, along}, vec3(0.013f), 0);
    }
    mesh.Box(Steel(), {0.003f, -0.03f, 0.238f}, {0.018f, 0.085f, 0.026f}, 0.004f);
    return mesh;
}

}  // namespace content::people
