#include "content/world/models/lots/Fittings.h"

namespace content::world {
namespace {

int Fields(float length, float pitch) { return std::max(1, int(std::round(length / pitch))); }

// It lies on the right side; only its tread and its outer face are ever seen.
Prop Wheel(Detail detail, float radius, float width, const Look& rim) {
    Prop wheel(detail);
    const float face = width / 2, rimRadius = radius * 0.64f;
    const int sides = wheel.IsNear() ? 10 : 6;
    wheel.mesh.Lathe(Tyre, {{face, radius}, {-face, radius}}, sides);
    const auto disc = [&](const Look& look, float x, float size, int corners) {
        const auto first = uint32_t(wheel.mesh.Mark());
        for (float angle : Steps(0, 360 - 360.f / float(corners), corners - 1))
            wheel.mesh.Point({x, Heading(angle).y * size, Heading(angle).x * size}, {1, 0, 0}, look);
        for (uint32_t i = first + 2; i < wheel.mesh.Mark(); i++) wheel.mesh.Triangle(first, i - 1, i);
    };
    disc(Tyre, face, radius, sides);
    if (wheel.IsFar()) return wheel;
    disc(rim, face + 0.01f, rimRadius, sides);
    for (int gap = 0; gap < 5 && wheel.IsNear(); gap++) {
        const auto point = [&](float turn, float share) {
            return Vec3(face + 0.016f, Heading(float(gap) * 72 + turn) * rimRadius * share);
        };
        wheel.Face(Soot, {point(0, 0.32f), point(-19, 0.88f), point(19, 0.88f)}, {1, 0, 0});
    }
    return wheel;
}

}  // namespace

void Ribs(Prop& prop, const Look& look, Vec3 middle, Vec2 size, Vec3 outwards, float pitch) {
    const int count = prop.IsNear() ? Fields(size.x, pitch) : 0;
    for (int i = 0; i < count; i++) {
        const Vec3 aside = cross(outwards, Up) * size.x * ((float(i) + 0.5f) / float(count) - 0.5f);
        prop.Plate(Toned(look, 0.68f), middle + aside + outwards * 0.012f, {std::min(0.13f, pitch * 0.3f), size.y},
                   outwards);
    }
}

void Slats(Prop& prop, const Look& look, Vec3 middle, Vec2 size, Vec3 outwards, float pitch) {
    const int count = prop.IsNear() ? Fields(size.y, pitch) : 0;
    for (int i = 1; i < count; i++)
        prop.Plate(Toned(look, 0.45f), middle + Up * size.y * (float(i) / float(count) - 0.5f) + outwards * 0.012f,
                   {size.x, 0.035f}, outwards);
}

void Shed(Prop& prop, const Look& look, Vec3 foot, Vec3 size) {
    constexpr float FootingHeight = 1.1f;
    prop.Wall(look, foot, size);
    if (prop.IsFar()) return;
    prop.Block(Footing, foot, {size.x + 0.14f, FootingHeight, size.z + 0.14f});
    for (Vec3 out : AllRound)
        Ribs(prop, look, foot + out * size / 2.f + Up * (size.y + FootingHeight) / 2.f,
             {length(cross(out, Up) * size), size.y - FootingHeight}, out, out.z < 0 ? 2.f : 1.f);
}

void Glazing(Prop& prop, Vec3 middle, Vec2 size, Vec3 outwards, float pitch) {
    const int panes = prop.IsFar() ? 1 : Fields(size.x, prop.IsNear() ? pitch : 2 * pitch);
    const float width = size.x / float(panes);
    if (!prop.IsFar()) prop.Plate(Whitewash, middle + outwards * 0.03f, size + 0.1f, outwards);
    for (int pane = 0; pane < panes; pane++) {
        const float aside = width * (float(pane) + 0.5f) - size.x / 2;
        const size_t first = prop.mesh.Mark();
        prop.Plate(DarkGlass, middle + cross(outwards, Up) * aside + outwards * 0.06f, {width - 0.09f, size.y - 0.06f},
                   outwards);
        const Vec2 room = floor(Vec2(std::abs(aside + size.x) / 4, middle.y)) + 0.5f;
        for (MeshPoint& point : std::span(prop.mesh.vertices).subspan(first)) point.uv = room;
    }
}

void RollerDoor(Prop& prop, Vec3 sill, Vec2 size) {
    const Look shutter{Hex(0x9AA2A6), Made::Plastic};
    const Vec3 middle = sill + Vec3(0, size.y / 2, 0.13f);
    prop.Plate(Steel, middle - Vec3(0, -0.1f, 0.03f), size + Vec2(0.4f, 0.2f));
    prop.Plate(shutter, middle, size);
    Slats(prop, shutter, middle, size, Ahead, 0.6f);
    for (int pane = -1; pane <= 1 && prop.IsNear(); pane++)
        prop.Plate(DarkGlass, middle + Vec3(float(pane) * size.x * 0.28f, 0.3f, 0.02f), {size.x * 0.2f, 0.32f});
}

void SideDoor(Prop& prop, const Look& look, Vec3 sill) {
    prop.Plate(Steel, sill + Vec3(0, 1.1f, 0.09f), {1.2f, 2.2f});
    prop.Plate(look, sill + Vec3(0, 1.06f, 0.11f), {1, 2.08f});
    if (!prop.IsNear()) return;
    prop.Plate(DarkGlass, sill + Vec3(0, 1.6f, 0.12f), {0.36f, 0.6f});
    prop.Plate(Galvanised, sill + Vec3(0.36f, 1.05f, 0.13f), {0.16f, 0.04f});
}

void Ladder(Prop& prop, Vec3 foot, float height) {
    if (!prop.IsNear()) return;
    for (float hand : Hands) prop.Plate(Warning, foot + Vec3(hand * 0.28f, height / 2, 0.15f), {0.06f, height});
    for (float y = 0.4f; y < height; y += 0.5f) prop.Plate(Warning, foot + Vec3(0, y, 0.15f), {0.5f, 0.04f});
}

void WallLamp(Prop& prop, Vec3 position) {
    prop.Block(Steel, position + Vec3(0, 0.02f, 0.3f), {0.9f, 0.12f, 0.6f});
    prop.Plate(Shining, position + Vec3(0, 0, 0.34f), {0.76f, 0.4f}, -Up);
    prop.Light(position + Vec3(0, -0.15f, 0.7f), 9 + 1.8f * position.y, {1, 0.86f, 0.64f});
}

// Of flat strips with two faces: there are kilometres of it.
void Railing(Prop& prop, const Look& look, const Line3& floor) {
    for (size_t i = 0; i + 1 < floor.size() && !prop.IsFar(); i++) {
        const Vec3 from = floor[i], to = floor[i + 1], along = normalize(to - from), across = cross(along, Up);
        const auto strip = [&](Vec3 a, Vec3 b, Vec3 width) {
            for (float hand : Hands) prop.Face(look, {a, b, b + width, a + width}, across * hand);
        };
        strip(from + Up, to + Up, Up * 0.07f);
        if (!prop.IsNear()) continue;
        strip(from + Up * 0.5f, to + Up * 0.5f, Up * 0.04f);
        for (float share : Steps(0, 1, Fields(distance(from, to), 2.2f)))
            if (share > 0 || i == 0) strip(mix(from, to, share), mix(from, to, share) + Up, along * 0.06f);
    }
}

void Truss(Prop& prop, const Look& look, Vec3 from, Vec3 to, float width) {
    if (prop.IsFar()) return prop.Beam(look, from, to, width * 0.6f);
    const Vec3 along = normalize(to - from);
    const Vec3 right = normalize(cross(along, std::abs(along.y) > 0.95f ? Ahead : Up)) * width / 2.f,
               up = cross(right, along);
    const Vec3 corners[] = {right + up, right - up, -right - up, -right + up, right + up};
    const int fields = Fields(distance(from, to), width * (prop.IsNear() ? 1.2f : 2.f));
    for (int side = 0; side < 4; side++) {
        prop.mesh.Tube(look, {from + corners[side], to + corners[side]}, width * 0.07f, 3);
        for (int field = 0; field < fields; field++) {
            const Vec3 a = mix(from, to, float(field) / float(fields)) + corners[side + field % 2],
                       b = mix(from, to, float(field + 1) / float(fields)) + corners[side + 1 - field % 2],
                       thick = along * width * 0.12f;
            for (float hand : Hands)
                prop.Face(look, {a, b, b + thick, a + thick}, (corners[side] + corners[side + 1]) * hand);
        }
    }
}

void GuardPost(Prop& prop, Vec3 foot) {
    if (!prop.IsNear()) return;
    prop.Block(Warning, foot, {0.2f, 1.1f, 0.2f});
    prop.Taper(Soot, foot + Up * 0.62f, Vec2(0.21f), Vec2(0.21f), 0.22f);
}

void Drum(Prop& prop, const Look& look, Vec3 middle, float radius, float length) {
    const float end = length / 2;
    prop.mesh.Lathe(look,
                    {{end, 0},
                     {end - radius * 0.14f, radius * 0.66f},
                     {end - radius * 0.5f, radius},
                     {radius * 0.5f - end, radius},
                     {radius * 0.14f - end, radius * 0.66f},
                     {-end, 0}},
                    prop.Sides(16), At(middle) * Forward);
}

void Axle(Prop& prop, float z, float radius, float track, float width, const Look& rim) {
    const Prop wheel = Wheel(prop.detail, radius, width, rim);
    for (float hand : Hands) prop.Add(wheel, At({hand * track / 2, radius, z}, hand > 0 ? 0 : 180));
}

// Like letters it costs its tile a draw.
void Shade(Prop& prop, Vec3 foot, Vec2 size) {
    if (prop.IsNear()) prop.mesh.GroundShade(foot + Up * 0.045f, size * Vec2(1.3f, 1.12f));
}

void Include(Prop& prop, std::string_view name, Vec3 foot, float yaw) {
    prop.Add(PropNamed(name).At(prop.detail), At(foot, yaw));
}

void Repaint(Prop& prop, size_t first, uint32_t colour) {
    for (MeshPoint& point : std::span(prop.mesh.vertices).subspan(first)) {
        if (point.made != Made::Paint && point.made != Made::Facade) continue;
        point.color *= Hex(colour);
        point.made = point.made == Made::Paint ? Made::Plastic : Made::Matt;
    }
}

void DarkenFeet(Prop& prop) {
    for (MeshPoint& point : prop.mesh.vertices)
        if (point.position.y < 0.25f && point.normal.y < 0.5f) point.light = std::min(point.light, 0.62f);
}

PropRecipes LotProps() {
    PropRecipes recipes;
    for (auto family :
         {HallProps, TradeProps, GoodsProps, YardProps, ServiceProps, HarbourProps, VehicleProps, MachineProps}) {
        for (const PropRecipe& recipe : family()) {
            recipes.push_back({recipe.name, recipe.reach, [build = recipe.build](Prop& prop) {
                                   build(prop);
                                   DarkenFeet(prop);
                               }});
        }
    }
    return recipes;
}

}  // namespace content::world
