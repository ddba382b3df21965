#include "content/fleet/trailers/Trailer.h"

#include "content/fleet/Lamps.h"
#include "content/fleet/Materials.h"
#include "content/fleet/Palette.h"
#include "content/fleet/Rows.h"
#include "content/fleet/Wheels.h"

namespace content {
using namespace palette;
namespace {

constexpr float Track = 1.07f;
constexpr float LegsZ = -2.75f;
constexpr float LampHeight = 0.84f;
constexpr float LongestRear = -12.3f;

// Where a lamp's glass sits on the left of the rear bar.
struct RearLamp {
    float x, width;
};
constexpr RearLamp SignalLamp{-1.11f, 0.16f}, BrakeLamp{-0.82f, 0.38f}, ReversingLamp{-0.54f, 0.14f};

void AddGlass(Mesh& mesh, const Look& look, RearLamp lamp, float rear, float raise) {
    mesh.Panel(look, Facing({lamp.x, LampHeight, rear - 0.02f}, {0, 0, -1}),
               Rect({0, 0}, {lamp.width, 0.15f}, 0.03f, 1), raise, 0.005f);
}

std::vector<float> MarkerPlaces(const RunningGear& gear) { return Steps(-0.4f, gear.rear + 0.4f, 4); }

float MarkerHeight(TrailerBody body, float z) { return body == TrailerBody::LowLoader && z < -2 ? 1.03f : 1.2f; }

void AddUnderside(Mesh& mesh, const TrailerShape& shape, const RunningGear& gear) {
    const float top = shape.body == TrailerBody::LowLoader ? 1.05f : 1.2f;
    const float first = gear.axles.front();
    const float last = gear.axles.back();
    mesh.Prism(Steel,
               {{1, 1.16f},
                {1, 1.22f},
                {-2.3f, 1.22f},
                {-2.9f, top},
                {gear.rear + 0.05f, top},
                {gear.rear + 0.05f, 0.78f},
                {-2.9f, 0.78f},
                {-2.1f, 1.16f}},
               -0.4f, -0.52f);
    mesh.Box(Steel, {-0.64f, 0.86f, LegsZ}, {0.14f, 0.62f, 0.15f});
    if (shape.body != TrailerBody::LowLoader)
        mesh.Sheet(Black,
                   Joined(Arc({first, WheelRadius}, 0.58f, 14, 90, 4), Arc({last, WheelRadius}, 0.58f, 90, 170, 4)),
                   -0.84f, -1.26f, 0.02f);
    mesh.Box(Rubber, {-1.04f, 0.44f, last - 0.62f}, {0.42f, 0.5f, 0.015f}, 0);
    const float guardFront = LegsZ - 0.3f;
    const float guardBack = first + 0.72f;
    for (float y : {0.56f, 0.82f})
        mesh.Box(Alu, {-1.22f, y, (guardFront + guardBack) / 2}, {0.03f, 0.1f, guardFront - guardBack}, 0);
    for (float z : {guardFront - 0.2f, guardBack + 0.2f})
        mesh.Tube(Steel, Bend({{-1.19f, 0.52f, z}, {-1.19f, 1.02f, z}, {-0.5f, 1.02f, z}}, 0.05f, 1), 0.025f, 4);
    if (last - gear.rear > 2.2f) mesh.Box(Black, {-0.92f, 0.74f, last - 1.5f}, {0.56f, 0.5f, 1.2f}, 0.03f);
    for (float z : MarkerPlaces(gear)) {
        mesh.Box(Steel, {-0.86f, MarkerHeight(shape.body, z), z}, {0.8f, 0.05f, 0.06f}, 0);
        mesh.Box(AmberLamp, {-1.275f, MarkerHeight(shape.body, z), z}, {0.03f, 0.04f, 0.11f}, 0);
    }
    mesh.Box(Black, {-0.83f, LampHeight, gear.rear + 0.02f}, {0.8f, 0.22f, 0.08f}, 0.015f);
    AddGlass(mesh, SignalGlass, SignalLamp, gear.rear, 0.01f);
    AddGlass(mesh, RedLamp, BrakeLamp, gear.rear, 0.01f);
    AddGlass(mesh, ReversingGlass, ReversingLamp, gear.rear, 0.01f);
    mesh.Box(Steel, {-0.46f, 0.66f, gear.rear + 0.1f}, {0.08f, 0.32f, 0.08f}, 0);
}

Mesh BuildChassis(const TrailerShape& shape, const RunningGear& gear) {
    Mesh mesh;
    AddUnderside(mesh, shape, gear);
    mesh.Mirror();
    for (float z : gear.axles) mesh.Tube(Steel, {{-0.95f, WheelRadius, z}, {0.95f, WheelRadius, z}}, 0.07f, 6);
    mesh.Box(Steel, {0, 1.18f, 0}, {1.2f, 0.05f, 1.6f}, 0);
    mesh.Box(Gunmetal, {0, 1.3f, TrailerFront - 0.13f}, {0.7f, 0.24f, 0.32f}, 0);  // takes the truck's lines
    for (const auto& [x, color] : {std::pair(-0.2f, 0xB8201Au), {0.f, 0x2A2D33u}, {0.2f, 0xD8A010u}})
        mesh.Box(Plastic(color), {x, 1.32f, TrailerFront + 0.05f}, vec3(0.08f), 0);
    mesh.Box(Grey, {0, LampHeight + 0.08f, gear.rear + 0.05f}, {2.44f, 0.42f, 0.06f}, 0);
    mesh.Box(Alu, {0, 0.52f, gear.rear + 0.05f}, {2.36f, 0.13f, 0.1f}, 0.02f);
    const Surface back = Facing({0, 0, gear.rear}, {0, 0, -1});
    for (float x : Steps(-1.05f, 0.95f, 8))
        mesh.Panel(Plastic(0xC4161C), back,
                   {{x, 0.475f}, {x + 0.11f, 0.475f}, {x + 0.18f, 0.565f}, {x + 0.07f, 0.565f}}, 0.003f, 0);
    mesh.Panel(White, back, Rect({0, LampHeight}, {0.52f, 0.115f}, 0.01f, 1), 0.004f, 0);
    mesh.Text(Dark, "RG 7" + std::string(shape.id.substr(shape.id.size() - 3)), back, {0, LampHeight}, 0.07f);
    if (shape.hazard != 0) {
        mesh.Box(Plastic(0xF08A18), {-0.85f, 1.13f, gear.rear + 0.01f}, {0.44f, 0.3f, 0.04f});
        mesh.Text(Dark, std::to_string(shape.hazard), back, {-0.85f, 1.13f}, 0.11f, 0.02f);
    }
    return mesh;
}

Mesh BuildLegs() {
    Mesh legs;
    legs.Box(Gunmetal, {-0.64f, 0.36f, LegsZ}, {0.1f, 0.66f, 0.11f}, 0);
    legs.Box(Steel, {-0.64f, 0.025f, LegsZ}, {0.26f, 0.05f, 0.28f});
    legs.Mirror();
    return legs;
}

// The painted frame on the ground that shows where the truck has to back in.
Mesh BuildCouplingMark() {
    const Surface ground = Facing({0, 0.05f, 0}, {0, 1, 0});
    const Look paint = Shining(0xFFC21E);
    Mesh mark;
    mark.Skin(paint, ground, {-1.75f, -1.6f}, {-1.5f, 7.5f});
    for (float z : {2.6f, 4.2f, 5.8f})
        mark.Panel(paint, ground, {{0, z}, {-0.9f, z + 0.7f}, {-0.9f, z + 1.1f}, {0, z + 0.4f}}, 0, 0);
    mark.Mirror();
    return mark;
}

void AddLights(Model& trailer, const TrailerShape& shape, const RunningGear& gear) {
    auto lit = [&](const char* name, uint32_t color, RearLamp lamp, std::initializer_list<float> sides) {
        Model& glass = trailer.Add(name).Hidden();
        for (float side : sides) AddGlass(glass.mesh, Shining(color), {-side * lamp.x, lamp.width}, gear.rear, 0.016f);
        glass.castsShadow = false;
    };
    lit("brakeLights", 0xFF2814, BrakeLamp, {-1, 1});
    lit("reverseLights", 0xFFFFF4, ReversingLamp, {-1, 1});
    lit("leftSignalLight", 0xFFA018, SignalLamp, {-1});
    lit("rightSignalLight", 0xFFA018, SignalLamp, {1});
    AddFlarePlaces(trailer, "brakeLight", {{BrakeLamp.x, LampHeight, gear.rear - 0.07f}}, 180);
    Line3 markers;
    for (float z : MarkerPlaces(gear)) markers.push_back({-1.31f, MarkerHeight(shape.body, z), z});
    AddFlarePlaces(trailer, "parentLightHigh", markers);
    AddGroundLight(trailer, "brakeLightProjector", materials::RedGlow, {0, 0, gear.rear - 1}, {4, 3});
    AddGroundLight(trailer, "brakeNightLightProjector", materials::RedGlow, {0, 0, gear.rear - 1.4f}, {5, 4.5f});
    AddGroundLight(trailer, "leftSignalProjector", materials::AmberGlow, {-1.3f, 0, gear.rear - 0.6f}, {2.4f, 2.4f});
    AddGroundLight(trailer, "rightSignalProjector", materials::AmberGlow, {1.3f, 0, gear.rear - 0.6f}, {2.4f, 2.4f});
}

void AddColliders(Model& trailer, const RunningGear& gear, float height) {
    Model& colliders = trailer.Add("Colliders");
    colliders.AddBox("body", {{-1.25f, 1.22f, gear.rear}, {1.25f, std::min(height, 4.f), TrailerFront}}).tag =
        "Trailer";
    colliders.AddBox("underside", {{-1.2f, 0.6f, gear.rear}, {1.2f, 1.22f, LegsZ}}).tag = "Trailer";
    trailer.AddBox("ForTrafficCollider", {{-1.3f, 0.3f, gear.rear - 1}, {1.3f, 2, TrailerFront}}).trigger = true;
    // As long as the longest trailer, so that one parking bay suits them all.
    trailer.AddBox("DropAreaTrigger", {{-1.2f, 0.1f, LongestRear}, {1.2f, 2, TrailerFront}}).trigger = true;
}

}  // namespace

Model BuildTrailer(const TrailerShape& shape) {
    const RunningGear gear = RunningGearOf(shape.body);
    Mesh body = BuildChassis(shape, gear);
    body.Add(BuildTrailerBody(shape));
    if (shape.load) {
        Mesh load;
        shape.load(load);
        body.Add(load, At(LoadPlace(shape.body)));
    }
    body.BakeLight(0.8f);
    TipMetalToTheSky(body);
    const float height = body.Extent().max.y;

    Model trailer{.name = std::string(shape.id), .layer = "Trailer", .tag = "Trailer", .material = materials::Plain};
    const size_t triangles = body.Triangles();
    trailer.AddMesh("Body", std::move(body)).details = {{50, triangles / 2}, {130, triangles / 7}};
    trailer.AddMesh("legs", BuildLegs()).castsShadow = false;
    trailer.Add("COM", vec3(0, gear.centerOfMass.y, gear.centerOfMass.x));
    trailer.Add("spawnPivot", vec3(0, CouplingHeight, TrailerFront));
    trailer.AddMesh("connectedArea", BuildCouplingMark()).Hidden().castsShadow = false;
    Model& hubs = trailer.Add("wheelsPositions");
    for (float z : gear.axles) {
        hubs.Add("left", vec3(-Track, WheelRadius, z));
        hubs.Add("right", vec3(Track, WheelRadius, z));
    }
    AddGroundShade(trailer, TrailerFront, gear.rear);
    AddColliders(trailer, gear, height);
    AddLights(trailer, shape, gear);
    for (Model& child : trailer.children) child.Move(At({0, -CouplingHeight, 0}));
    return trailer;
}

Mesh BuildTrailerWheel(int kind) {
    constexpr RimStyle Styles[TrailerWheelKinds] = {RimStyle::Workhorse, RimStyle::Dish, RimStyle::Workhorse};
    constexpr uint32_t Colors[TrailerWheelKinds] = {0xB4B9BF, 0xE0E4E8, 0x59603F};
    Mesh wheel = BuildWheel(Styles[kind], Axle::Front, Hex(Colors[kind]));
    wheel.Move(0, At({0, 0, 0}, 180));
    return wheel;
}

Mesh WithWheels(const Model& trailer) {
    const Mesh wheel = BuildTrailerWheel(FindRow(TrailerRows, trailer.name)->wheelValue - 1);
    Mesh whole = trailer.Flattened();
    whole.Add(GroundShadeBelow(trailer));
    for (const Model& hub : trailer.Find("wheelsPositions")->children)
        whole.Add(wheel, hub.place * At({0, 0, 0}, hub.name == "left" ? 180 : 0));
    return whole;
}

}  // namespace content
