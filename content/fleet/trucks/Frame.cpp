// Everything of a truck that is bolted to its frame: tanks, mudguards, tail lamps and the fifth wheel.
#include "content/fleet/Palette.h"
#include "content/fleet/Rows.h"
#include "content/fleet/trucks/Pieces.h"

namespace content {
using namespace palette;
namespace {

void AddMudguards(Mesh& mesh, const TruckLayout& truck) {
    const Line2 outline = Joined(Arc({truck.RearAxle(0), WheelRadius}, 0.57f, 8, 90, 5),
                                 Arc({truck.LastAxle() - 0.01f, WheelRadius}, 0.57f, 90, 176, 5));
    mesh.Sheet(truck.shape.style.cabin == Cabin::Classic ? Alu : Black, outline, -0.6f, -1.24f, 0.025f);
    mesh.Box(Rubber, {-0.92f, 0.38f, truck.LastAxle() - 0.6f}, {0.6f, 0.42f, 0.015f}, 0);
    for (float z : {truck.RearAxle(0) + 0.5f, truck.LastAxle() - 0.5f})
        mesh.Tube(Steel, {{-0.4f, 0.86f, z}, {-1.15f, 0.86f, z}}, 0.022f, 6);
}

void AddTailLamps(Mesh& mesh, const TruckLayout& truck, TruckLamps& lamps) {
    const vec3 middle(-0.88f, 0.82f, truck.end + 0.03f);
    const Surface back = Facing(middle - vec3(0, 0, 0.045f), {0, 0, -1});
    const TailLamp style = truck.shape.frame.lamps;
    mesh.Box(style == TailLamp::Round ? Chrome : Black, middle, {0.62f, 0.17f, 0.09f}, 0.025f);
    auto glass = [&](const Look& look, float x, float width) {
        const Line2 outline = style == TailLamp::Round ? Circle({x, 0}, 0.058f, 12)
                              : style == TailLamp::Strip
                                  ? Rect({x, look.made == Made::LampRed ? 0 : -0.025f}, {width, 0.05f}, 0.012f, 1)
                                  : Rect({x, 0}, {width, 0.11f}, 0.012f, 1);
        mesh.Panel(look, back, outline, 0.014f, 0.008f);
        return back.Above({x, 0}, 0.04f);
    };
    lamps.rearSignal = glass(SignalGlass, -0.215f, 0.11f);
    lamps.brake = glass(RedLamp, -0.075f, 0.14f);
    glass(RedLamp, 0.075f, 0.14f);
    lamps.reverse = glass(ReversingGlass, 0.215f, 0.11f);
    if (style == TailLamp::Strip)
        mesh.Panel(RedLamp, back, Rect({0, 0.045f}, {0.55f, 0.022f}, 0.008f, 1), 0.014f, 0.005f);
}

void AddRoundTank(Mesh& mesh, float from, float to) {
    const float half = (from - to) / 2;
    const mat4 place = At({-0.86f, 0.68f, (from + to) / 2}) * Forward;
    mesh.Lathe({Hex(0xD5D9DE), Made::Chrome},
               {{half, 0},
                {half - 0.015f, 0.25f},
                {half - 0.07f, 0.32f},
                {0.07f - half, 0.32f},
                {0.015f - half, 0.25f},
                {-half, 0}},
               20, place);
    for (float x : {-0.6f * half, 0.6f * half})
        mesh.Lathe(Black, {{x + 0.03f, 0.326f}, {x - 0.03f, 0.326f}}, 20, place);
}

void AddBoxTank(Mesh& mesh, float from, float to) {
    mesh.Prism(Alu, Rect({(from + to) / 2, 0.68f}, {from - to, 0.6f}, 0.04f, 2), -0.52f, -1.17f, 0.09f);
    for (float share : {0.22f, 0.78f})
        mesh.Box(Black, {-0.85f, 0.68f, glm::mix(from, to, share)}, {0.655f, 0.615f, 0.05f}, 0.022f);
}

void AddLocker(Mesh& mesh, float from, float to, const Look& look) {
    mesh.Box(look, {-0.84f, 0.7f, (from + to) / 2}, {0.62f, 0.54f, from - to}, 0.03f);
    const Surface lid = Facing({-1.15f, 0.7f, (from + to) / 2}, {-1, 0, 0});
    mesh.Rim(Grey, lid, Rect({0, 0}, {from - to - 0.12f, 0.42f}, 0.03f, 1), 0.018f, 0.008f);
    mesh.Panel(Alu, lid, Rect({0, 0.1f}, {0.1f, 0.04f}, 0, 0), 0.016f, 0.004f);
}

// z of the front and back end of the fuel tank.
vec2 TankSpan(const TruckLayout& truck) {
    if (truck.CabOver()) return {truck.tanksFrom, glm::mix(truck.tanksFrom, truck.tanksTo, 0.64f)};
    const float from = truck.shape.cab.front - 1.35f;
    return {from, std::max(from - 1.7f, truck.tanksTo)};
}

void AddTanks(Mesh& mesh, const TruckLayout& truck, TruckLamps& lamps) {
    const vec2 span = TankSpan(truck);
    const bool round = truck.shape.frame.tank == Tank::Round;
    round ? AddRoundTank(mesh, span.x, span.y) : AddBoxTank(mesh, span.x, span.y);
    mesh.Lathe(Black, {{0.05f, 0}, {0.05f, 0.05f}, {-0.05f, 0.055f}}, 10, OnAxis(FuelCap(truck), {-0.6f, 0.8f, 0}));
    if (span.y - truck.tanksTo > 0.4f) AddLocker(mesh, span.y - 0.07f, truck.tanksTo, round ? Alu : Black);
    for (float z : {span.x - 0.1f, truck.tanksTo + 0.1f}) {
        mesh.Box(AmberLamp, {-1.16f, 0.4f, z}, {0.03f, 0.04f, 0.1f}, 0.008f);
        lamps.orange.push_back({-1.28f, 0.4f, z});
    }
    if (truck.CabOver()) return;
    mesh.Box(round ? Alu : Black, {-0.8f, 0.74f, (truck.tanksFrom + span.x + 0.06f) / 2},
             {0.56f, 0.66f, truck.tanksFrom - span.x - 0.06f}, 0.03f);
    for (vec3 step : StepPlaces(truck)) mesh.Box(Alu, step + vec3(0.04f, 0, 0), {0.24f, 0.04f, 0.72f}, 0.012f);
}

void AddAxles(Mesh& mesh, const TruckLayout& truck) {
    mesh.Tube(Steel, {{-0.9f, WheelRadius, 0}, {0.9f, WheelRadius, 0}}, 0.06f, 6);
    for (int axle = 0; axle < truck.shape.frame.rearAxles; axle++)
        mesh.Lathe(Steel,
                   {{0.7f, 0.08f}, {0.24f, 0.09f}, {0.1f, 0.21f}, {-0.1f, 0.21f}, {-0.24f, 0.09f}, {-0.7f, 0.08f}}, 10,
                   At({0, WheelRadius, truck.RearAxle(axle)}));
    mesh.Tube(Gunmetal, {{0, 0.68f, -1}, {0, 0.54f, truck.LastAxle()}}, 0.055f, 8);
    mesh.Box(Steel, {0, 0.78f, -0.4f}, {0.7f, 0.55f, 1.7f}, 0.08f);  // engine and gearbox
}

void AddFifthWheel(Mesh& mesh, const TruckLayout& truck) {
    const float z = truck.hitch.z;
    mesh.Box(Steel, {0, 1.02f, z}, {0.9f, 0.1f, 0.6f}, 0.02f);
    // A horseshoe that opens to the back, drawn as a side view and laid flat.
    const Line2 plate =
        Joined(Arc({0, 0}, 0.44f, -128, 128, 14),
               {{-0.58f, 0.2f}, {-0.1f, 0.05f}, {0.05f, 0.04f}, {0.05f, -0.04f}, {-0.1f, -0.05f}, {-0.58f, -0.2f}});
    Mesh saddle;
    saddle.Prism(Gunmetal, plate, -0.07f, -0.005f, 0.012f);
    mesh.Add(saddle, At(truck.hitch) * Upright);
    mesh.Tube(Plastic(0xD8A010), {{0.3f, 1.09f, z}, {0.8f, 1.1f, z + 0.1f}}, 0.012f, 5);
}

void AddCatwalk(Mesh& mesh, const TruckLayout& truck) {
    const float from = truck.back - 0.08f;
    const float to = std::max(from - 1.3f, truck.hitch.z + 0.6f);
    mesh.Box(Alu, {0, 1.005f, (from + to) / 2}, {0.96f, 0.03f, from - to}, 0.008f);
    for (float z = from - 0.08f; z > to; z -= 0.1f) mesh.Box(Gunmetal, {0, 1.021f, z}, {0.86f, 0.004f, 0.03f}, 0);
    const uint32_t colors[] = {0xB8201A, 0x15171A, 0xD8A010};
    for (int line = 0; line < 3; line++) {  // air and power, coiled
        Line3 coil;
        for (float t : Steps(0, 1, 32)) {
            const vec3 middle(float(line - 1) * 0.2f, 1.7f - 0.62f * std::sin(t * Pi / 2),
                              truck.back - 0.06f - t * 0.5f);
            coil.push_back(middle + vec3(std::cos(t * 42), 0, std::sin(t * 42)) * 0.04f);
        }
        mesh.Tube(Plastic(colors[line]), coil, 0.011f, 3);
    }
}

}  // namespace

vec3 FuelCap(const TruckLayout& truck) { return {-1.06f, 0.95f, TankSpan(truck).x - 0.14f}; }

Mesh BuildFrame(const TruckLayout& truck, TruckLamps& lamps) {
    const float front = truck.nose - 0.4f;
    Mesh mesh;
    mesh.Box(Steel, {-0.43f, 0.86f, (front + truck.end) / 2}, {0.09f, 0.26f, front - truck.end}, 0.012f);
    AddMudguards(mesh, truck);
    AddTailLamps(mesh, truck, lamps);
    AddTanks(mesh, truck, lamps);
    mesh.Mirror();
    for (float z : Steps(truck.back, truck.end + 0.06f, 4)) mesh.Box(Steel, {0, 0.86f, z}, {0.8f, 0.18f, 0.1f}, 0.01f);
    mesh.Box(Steel, {0, 0.82f, truck.end + 0.08f}, {1.5f, 0.08f, 0.06f}, 0.01f);
    const Surface back = Facing({0, 0.82f, truck.end}, {0, 0, -1});
    mesh.Panel(White, back, Rect({0, 0}, {0.52f, 0.115f}, 0.01f, 1), 0.006f, 0);
    mesh.Text(Dark, "RG 4" + std::string(truck.shape.id.substr(truck.shape.id.size() - 3)), back, {0, 0}, 0.07f);
    for (float x : {-0.92f, 0.92f})
        mesh.Text(White, truck.shape.model, Facing({x, 0.3f, truck.LastAxle() - 0.61f}, {0, 0, -1}), {0, 0},
                  FittingHeight(truck.shape.model, 0.48f, 0.09f));
    AddAxles(mesh, truck);
    AddFifthWheel(mesh, truck);
    AddCatwalk(mesh, truck);
    return mesh;
}

}  // namespace content
