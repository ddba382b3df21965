#include "content/fleet/trucks/cabin/Cabin.h"

#include "content/fleet/Materials.h"
#include "content/fleet/Palette.h"
#include "content/kit/ModelAssets.h"

namespace content {
using namespace palette;
namespace {

// The share of a point's view that the windows take.
float WindowShare(const TruckLayout& truck, const MeshPoint& point) {
    const CabShape& shape = truck.shape.cab;
    const float middle = (shape.sill + shape.top) / 2;
    constexpr float Area = 0.6f;  // of each patch of glass
    float share = 0;
    auto patch = [&](vec3 place, vec3 outwards) {
        const vec3 way = place - point.position;
        const vec3 along = Normalise(way);
        share += Area * std::max(0.f, glm::dot(point.normal, along)) * std::max(0.15f, glm::dot(outwards, along)) /
                 (Pi * glm::dot(way, way) + Area);
    };
    for (float x : {-0.7f, 0.f, 0.7f}) patch({x, middle, shape.front - shape.lean / 2}, {0, 0.3f, 0.95f});
    for (float side : {-1.f, 1.f}) patch({side * shape.half, middle, shape.front - 0.9f}, {side, 0, 0});
    return share;
}

// Dims what is far from the windows, on top of the shade that is baked already.
void LightThroughWindows(Mesh& mesh, const TruckLayout& truck) {
    for (MeshPoint& point : mesh.vertices) {
        const float overFloor = Smooth(-0.1f, 0.6f, point.position.y - truck.Carpet());
        const float open =
            (0.62f + 0.9f * std::sqrt(WindowShare(truck, point))) * point.light * (0.45f + 0.55f * overFloor);
        point.light = std::round(std::min(open, 1.f) * 32) / 32;  // few values pack well
    }
}

Model& AddInside(Model& parent, std::string_view name, Mesh mesh) {
    Model& part = parent.AddMesh(name, std::move(mesh));
    part.layer = "Truck_Interiors";
    part.material = materials::Cabin;
    return part;
}

void AddQuilting(Mesh& mesh, const Look& thread, const Surface& surface, vec4 room) {
    constexpr float Pitch = 0.13f;
    const float height = room.w - room.y;
    for (float u = room.x - height + Pitch / 2; u < room.z; u += Pitch) {
        const float from = std::max(0.f, room.x - u), to = std::min(height, room.z - u);
        if (to - from < 0.02f) continue;
        const float mirrored = room.x + room.z - u;
        AddStroke(mesh, thread, surface, {u + from, room.y + from}, {u + to, room.y + to}, 0.005f, 0.002f);
        AddStroke(mesh, thread, surface, {mirrored - from, room.y + from}, {mirrored - to, room.y + to}, 0.005f,
                  0.002f);
    }
}

}  // namespace

Upholstery UpholsteryOf(const TruckStyle& style) {
    struct Colors {
        uint32_t upper, lower, lining, seat, stitch, glow;
    };
    constexpr Colors ByTrim[] = {{0x45474B, 0xA2A29E, 0xC0BEB8, 0x5A5E66, 0xE0742E, 0x4FC8B4},
                                 {0x3E3A35, 0xC4B292, 0xD2CABA, 0xBCA682, 0x8A5A2B, 0x58A8F0},
                                 {0x3A3836, 0xA07A54, 0xD0C8BA, 0x946C48, 0xD8C098, 0xF0A848},
                                 {0x3A383A, 0x7A3232, 0xB4AEA8, 0x742E30, 0xD8483C, 0xF05040},
                                 {0x3B3E44, 0x4E668C, 0xC0C0C0, 0x35496A, 0x5FB0E8, 0x3F9BE0},
                                 {0x3A3430, 0xDCD0B8, 0xD6CEC0, 0xD8CAAE, 0xA8824E, 0x9C8CF8}};
    // By family: painted steel, brushed metal, dark and light wood, carbon.
    const Look inlays[] = {Plastic(0x7E8284),
                           Metal(0xB4B7BC),
                           {Hex(0x523422), Made::Paint},
                           {Hex(0x6C3A1E), Made::Paint},
                           {Hex(0x34373C), Made::Accent}};
    const Colors& colors = ByTrim[int(style.trim)];
    const bool racing = style.cabin == Cabin::Racing;
    const bool hide = style.cabin == Cabin::Lounge || style.cabin == Cabin::Classic;
    const Look upper = racing ? Cloth(colors.upper) : Leather(colors.upper);
    const Look seat = hide ? Leather(colors.seat) : Cloth(colors.seat);
    return {.upper = upper,
            .lower = racing ? Cloth(0x46484C) : Leather(colors.lower),
            .lining = Cloth(racing ? 0x84868A : colors.lining),
            .seat = seat,
            .stitch = Cloth(colors.stitch),
            .pad = hide ? seat : upper,
            .inlay = inlays[int(style.cabin)],
            .glow = colors.glow};
}

void AddStroke(Mesh& mesh, const Look& look, const Surface& surface, vec2 from, vec2 to, float width, float raise) {
    const vec2 along = glm::normalize(to - from);
    const vec2 aside = vec2(-along.y, along.x) * width * 0.5f;
    auto corner = [&](vec2 p) { return mesh.Point(surface.Above(p, raise), surface.Normal(p), look); };
    mesh.Quad(corner(from - aside), corner(to - aside), corner(to + aside), corner(from + aside));
}

void AddPadding(Mesh& mesh, const TruckStyle& style, const Look& look, const Surface& surface, vec4 rectangle) {
    constexpr float Thickness = 0.018f, Margin = 0.022f;
    mesh.Panel(look, surface, Round(Corners(rectangle), 0.03f, 1, 9), Thickness, Margin);
    const Surface top = Lift(surface, Thickness);
    const vec4 room = rectangle + vec4(Margin, Margin, -Margin, -Margin);
    const vec2 size(room.z - room.x, room.w - room.y);
    if (style.cabin == Cabin::Lounge) {
        AddQuilting(mesh, {look.color * 0.5f, look.made}, top, room);
    } else if (style.cabin == Cabin::Classic) {
        const float pleat = size.x / std::ceil(size.x / 0.085f);
        for (float u = room.x + pleat / 2; u < room.z; u += pleat)
            AddBead(mesh, look, top, {{u, room.y}, {u, room.w}}, pleat, 0.014f);
    } else if (style.cabin == Cabin::Modern) {
        const float channel = size.y / std::ceil(size.y / 0.13f);
        for (float v = room.y + channel / 2; v < room.w; v += channel)
            AddBead(mesh, look, top, {{room.x, v}, {room.z, v}}, channel, 0.012f);
    } else {
        for (float v : {0.62f, 0.7f})
            AddStroke(mesh, UpholsteryOf(style).stitch, top, {room.x, room.y + size.y * v},
                      {room.z, room.y + size.y * v}, size.y * 0.04f, 0.002f);
    }
}

void AddDoorCard(Model& door, const TruckLayout& truck, float side) {
    Mesh card = BuildDoorCard(truck);
    LightThroughWindows(card, truck);
    card.Move(0, Scaled({-side, 1, 1}));
    MakeSmall(AddInside(door, "card", card)).details = {{CloseBy, 150}, GoneFrom(25)};
}

void AddInterior(Model& cab, const TruckLayout& truck) {
    const mat4 toTruck = At(truck.InCab({0, 0, 0}));
    Mesh whole = BuildFurniture(truck);
    whole.Add(BuildDashboard(truck), toTruck);
    whole.BakeLight(0.75f, false);
    whole.Add(BuildHeader(truck));
    Mesh plain = Simplified(whole, 2000);
    const Mesh lining = BuildLining(truck);
    Mesh dials;
    Model instruments = BuildInstruments(truck, dials);
    instruments.Move(toTruck);
    for (Mesh* mesh : {&whole, &plain}) {
        mesh->Add(lining);
        mesh->Add(dials, toTruck);
        LightThroughWindows(*mesh, truck);
    }

    Model& interior = AddInside(cab, "interior", {});
    interior.children.push_back(std::move(instruments));
    interior.AddMesh("highInterior", whole).details = {{CloseBy, 1100}, {22, 500}};
    interior.AddMesh("lowInterior", plain).Hidden().details = {{CloseBy, 500}};
    if (Mesh map = BuildNavigation(truck); !map.vertices.empty()) {
        map.Move(0, toTruck);
        Model& screen = interior.AddMesh("navigationScreen", map, toTruck).Hidden();  // the drive puts its map there
        screen.material = materials::Mirror;
        MakeSmall(screen);
    }
    AddSteering(interior, truck);

    const float high = truck.shape.cab.top - truck.shape.cab.sill;
    interior.Add("insideRGBLight", truck.InCab({0, high - 0.1f, -1})).Hidden().lamp = {vec3(1), 1.6f, 2.6f};
    Mesh strip;
    const float half = truck.shape.cab.half - 0.25f;
    strip.Box({vec3(1), Made::Glass}, truck.InCab({0, high - 0.012f, -truck.shape.cab.lean - 0.3f}),
              {half * 2, 0.01f, 0.012f}, 0);
    MakeSmall(interior.AddMesh("neon", strip)).material = materials::Neon;
}

}  // namespace content
