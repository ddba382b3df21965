#include "content/people/Props.h"

namespace content::people {
namespace {

Look Steel() { return {Hex(0xB4BABF), Made::Metal}; }

}  // namespace

Mesh Nozzle() {
    const Look rubber{Hex(0x1B1D20), Made::Rubber};
    const Line3 guard{{0, -0.010f, 0.070f}, {0, -0.058f, 0.050f}, {0, -0.056f, -0.050f}, {0, -0.006f, -0.070f}};
    Mesh mesh;
    mesh.Tube(rubber, Bend({{0, 0.004f, -0.085f}, {0, 0, -0.02f}, {0, 0.004f, 0.060f}}, 0.03f), 0.0155f, 10);
    mesh.Tube(rubber, Bend(guard, 0.03f), 0.0045f, 6);
    mesh.Box({Hex(0xE2571E), Made::Plastic}, {0, 0.004f, 0.090f}, {0.036f, 0.046f, 0.080f}, 0.012f);
    mesh.Tube(Steel(), Bend({{0, 0.002f, 0.12f}, {0, -0.010f, 0.165f}, {0, -0.115f, 0.235f}}, 0.05f, 5), 0.0105f, 10);
    return mesh;
}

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
