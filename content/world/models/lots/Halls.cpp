// Halls, offices and huts. The front of each lies on z = 0.
#include "content/world/models/lots/Fittings.h"

namespace content::world {
namespace {

constexpr float DockDepth = 10, Eaves = 9;

enum class Roof { Flat, Gables, Sawtooth, Barrel };

// A door at the height of a trailer's floor, in a rubber shelter.
void Dock(Prop& prop, float x) {
    if (prop.IsFar()) return prop.Plate(Steel, {x, 2.9f, 0.2f}, {3.6f, 3.6f});
    for (float hand : Hands) {
        prop.Block(Tyre, {x + hand * 1.65f, 1.2f, 0.25f}, {0.55f, 3.3f, 0.5f});
        if (!prop.IsNear()) continue;
        prop.Block(Warning, {x + hand * 1.05f, 0.7f, 0.16f}, {0.26f, 0.5f, 0.2f});
        for (float y : {1.6f, 2.1f}) prop.Plate(Whitewash, {x + hand * 1.62f, y, 0.51f}, {0.36f, 0.14f});
    }
    prop.Block(Tyre, {x, 4.3f, 0.27f}, {3.85f, 0.65f, 0.54f});
    RollerDoor(prop, {x, 1.2f, -0.05f}, {2.8f, 3.1f});
    prop.Plate(Soot, {x, 0.62f, 0.09f}, {1.8f, 0.9f});
    if (prop.IsNear()) prop.Plate({Hex(0x30D060), Made::Screen}, {x - 2.3f, 2.6f, 0.05f}, {0.16f, 0.16f});
}

// The outline of one field of a roof, as (x, height) over a width of 1.
Line2 RoofField(Roof roof) {
    if (roof == Roof::Gables) return {{0, 0}, {0.5f, 3.6f}, {1, 0}};
    if (roof == Roof::Sawtooth) return {{0, 0}, {0.92f, 3}, {1, 0}};
    return {{0, 0}, {0.1f, 1.9f}, {0.28f, 3.4f}, {0.5f, 3.9f}, {0.72f, 3.4f}, {0.9f, 1.9f}, {1, 0}};
}

void AddRoof(Prop& prop, Roof roof, Vec3 size) {
    if (roof == Roof::Flat) {
        prop.Block(Steel, {0, size.y, -size.z / 2}, {size.x + 0.3f, 0.3f, size.z + 0.3f});
        for (float x : Steps(-0.36f, 0.36f, 3))
            if (!prop.IsFar()) prop.Block(OffWhite, {x * size.x, size.y + 0.3f, -size.z / 2}, {3, 1.1f, 2});
        return;
    }
    const int fields = int(std::max(1.f, std::round(size.x / (roof == Roof::Sawtooth ? 9.f : 18.f))));
    const float width = size.x / float(fields);
    const Line2 outline = RoofField(roof);
    for (int field = 0; field < fields; field++) {
        const auto at = [&](Vec2 point, float z) {
            return Vec3((float(field) + point.x) * width - size.x / 2, size.y + point.y, z);
        };
        for (size_t i = 0; i + 1 < outline.size(); i++) {
            const Vec2 a = outline[i], b = outline[i + 1], thick(0, 0.3f), middle(0.5f, 0);
            const bool light = roof == Roof::Sawtooth && i == 1;
            prop.Face(light ? DarkGlass : RoofSheet,
                      {at(a + thick, 0.5f), at(b + thick, 0.5f), at(b + thick, -size.z), at(a + thick, -size.z)}, Up);
            for (float z : {0.f, -size.z}) prop.Face(Plaster, {at(a, z), at(b, z), at(middle, z)}, {0, 0, z + 1});
            prop.Face(Whitewash, {at(a, 0.5f), at(b, 0.5f), at(b + thick, 0.5f), at(a + thick, 0.5f)}, Ahead);
            prop.Face(Steel, {at(a, 0.5f), at(b, 0.5f), at(b, -size.z), at(a, -size.z)}, -Up);
        }
        if (roof != Roof::Sawtooth && !prop.IsFar()) prop.Disc(Steel, at({0.5f, 1.5f}, 0.05f), 0.8f);
    }
}

// The band under its eaves is where a lot writes the firm's name.
void DockHall(Prop& prop, Roof roof, float width, int docks, float pitch) {
    const float height = roof == Roof::Flat ? 12 : Eaves;
    Shed(prop, Plaster, {0, 0, -DockDepth / 2}, {width, height, DockDepth});
    AddRoof(prop, roof, {width, height, DockDepth});
    prop.Block(Accented, {0, 6.9f, -DockDepth / 2}, {width + 0.1f, 1.7f, DockDepth + 0.1f});
    for (int dock = 0; dock < docks; dock++) Dock(prop, pitch * (float(dock) - float(docks - 1) / 2));
    if (prop.IsFar()) return;
    if (roof == Roof::Flat) Glazing(prop, {0, 10.2f, 0}, {width - 6, 1.1f}, Ahead, 3);
    prop.Block(Steel, {0, 5.9f, 1}, {width - 3, 0.22f, 2});
    for (float hand : Hands) {
        SideDoor(prop, Accented, {hand * (width / 2 - 1.2f), 0, 0});
        prop.Plate(Shining, {hand * width / 4, 5.88f, 1.2f}, {1.6f, 0.4f}, -Up);
        prop.Light({hand * width / 4, 5.7f, 1.6f}, 24, {1, 0.86f, 0.64f});
        if (prop.IsNear()) prop.Block(Galvanised, {hand * (width / 2 - 0.3f), 0, 0.14f}, {0.14f, height, 0.14f});
    }
}

// Lorries drive in at the level of the yard.
void Workshop(Prop& prop, Roof roof, Vec3 size) {
    Shed(prop, Plaster, {0, 0, -size.z / 2}, size);
    AddRoof(prop, roof, size);
    const int doors = int(size.x / 12);
    for (int door = 0; door < doors; door++) {
        const float x = 9 * (float(door) - float(doors - 1) / 2);
        RollerDoor(prop, {x, 0, 0}, {5, 4.8f});
        for (float hand : Hands) GuardPost(prop, {x + hand * 2.9f, 0, 0.4f});
    }
    if (prop.IsFar()) return;
    SideDoor(prop, Accented, {size.x / 2 - 2, 0, 0});
    prop.Block(Accented, {0, size.y - 0.6f, -size.z / 2}, {size.x + 0.1f, 0.6f, size.z + 0.1f});
    for (float hand : Hands)
        Glazing(prop, {hand * size.x / 2, size.y - 2.4f, -size.z / 2}, {size.z - 3, 1.4f}, {hand, 0, 0}, 2);
    Glazing(prop, {0, size.y - 1.6f, 0}, {size.x - 4, 1}, Ahead, 2);
    WallLamp(prop, {0, 5.3f, 0});
}

void Office(Prop& prop) {
    const Vec3 foot(0, 0, -5), size(18, 7.4f, 10);
    prop.Wall(OffWhite, foot, size);
    prop.Block(Steel, foot + Up * size.y, {size.x + 0.3f, 0.25f, size.z + 0.3f});
    prop.Wall(Accented, {5.5f, 0, -1.4f}, {3.6f, 8.8f, 3.6f});
    for (float y : {1.9f, 5.4f}) {
        Glazing(prop, {-2.7f, y, 0}, {11.4f, 1.7f});
        for (Vec3 out : {AllRound[1], AllRound[2], AllRound[3]})
            Glazing(prop, foot + out * size / 2.f + Up * y, {length(cross(out, Up) * size) - 2, 1.7f}, out);
    }
    if (prop.IsFar()) return;
    Glazing(prop, {5.5f, 1.2f, 0.4f}, {2.4f, 2.3f}, Ahead, 1.2f);
    Glazing(prop, {5.5f, 5.8f, 0.4f}, {1.2f, 4.4f});
    prop.Block(Whitewash, {5.5f, 2.7f, 1.2f}, {4.4f, 0.18f, 1.8f});
    prop.Block(Galvanised, {-3, size.y + 0.25f, -6}, {2.6f, 1, 1.6f});
    prop.Light({5.5f, 2.6f, 1.4f}, 10);
}

void Gatehouse(Prop& prop) {
    const Vec3 size(5, 2.7f, 3.2f), eaves(6, 0.45f, 4.6f);
    prop.Block(Footing, {0, 0, 0}, {6, 0.16f, 4.2f});
    prop.Block(Whitewash, {0, 0, 0}, size);
    prop.Block(Accented, {0, size.y, 0.3f}, eaves, 0.06f);
    prop.Obstacle({0, 0, 0.3f}, eaves + Up * size.y);  // a fast truck would slip under eaves alone, and be caught there
    prop.Block(Steel, {0, 0.16f, 0}, {size.x + 0.04f, 0.7f, size.z + 0.04f});
    Glazing(prop, {-0.7f, 1.75f, size.z / 2}, {3.1f, 1.3f}, Ahead, 1);
    SideDoor(prop, Accented, {1.7f, 0.16f, size.z / 2 - 0.06f});
    for (float hand : Hands) Glazing(prop, {hand * size.x / 2, 1.75f, 0}, {2.6f, 1.3f}, {hand, 0, 0}, 1.3f);
    prop.Block(Galvanised, {-1.2f, size.y + 0.45f, -0.6f}, {0.9f, 0.55f, 0.7f});
    prop.Light({0, 2.55f, 2.2f}, 9);
}

// Two site huts, one on the other, with a stair.
void SiteHuts(Prop& prop) {
    for (float y : {0.2f, 2.95f}) {
        prop.Wall(Plaster, {0, y, -1.3f}, {9, 2.6f, 2.6f});
        prop.Block(Steel, {0, y + 2.6f, -1.3f}, {9.1f, 0.15f, 2.7f});
        Ribs(prop, Plaster, {0, y + 1.3f, 0}, {9, 2.6f}, Ahead, 0.5f);
        for (float x : {-2.9f, -0.2f}) Glazing(prop, {x, y + 1.55f, 0}, {1.8f, 1}, Ahead, 0.9f);
        SideDoor(prop, Whitewash, {3.2f, y, -0.06f});
    }
    prop.Block(Steel, {0, 0, -1.3f}, {8.6f, 0.2f, 2.4f});
    if (prop.IsFar()) return;
    prop.Block(Galvanised, {3.1f, 2.83f, 0.55f}, {2.8f, 0.1f, 1.1f});
    prop.Block(Galvanised, {4.4f, 0, 1}, {0.1f, 2.83f, 0.1f});
    for (int step = 1; step < 10; step++)
        prop.Block(Galvanised, {1.85f - 0.36f * float(step), 2.85f - 0.29f * float(step), 0.6f}, {0.36f, 0.08f, 1});
    Railing(prop, Warning, {{-1.7f, 0, 1.1f}, {1.7f, 2.93f, 1.1f}, {4.5f, 2.93f, 1.1f}, {4.5f, 2.93f, 0}});
    WallLamp(prop, {1.6f, 5.3f, 0});
}

void Lodge(Prop& prop) {
    const Look logs{Hex(0x6A4628), Made::Matt};
    const Vec3 foot(0, 0, -4), size(11, 5, 8);
    prop.Wall(logs, foot, size);
    prop.Block(Stone, foot, {size.x + 0.2f, 2.4f, size.z + 0.2f});
    prop.GableRoof(RoofSheet, logs, foot + Up * size.y, {size.x, 2.6f, size.z}, 1.1f, true);
    prop.Block(Stone, {2.6f, 5.5f, -5}, {0.9f, 2.8f, 0.9f});
    Slats(prop, logs, {0, 3.7f, 0}, {size.x, 2.6f}, Ahead, 0.3f);
    for (float x : {-3.4f, 0.f, 3.4f}) {
        Glazing(prop, {x, 3.9f, 0}, {1.3f, 1.1f}, Ahead, 0.65f);
        prop.Plate(SignalRed, {x, 3.9f, 0.02f}, {2.5f, 1.15f});
        if (x != 0) Glazing(prop, {x, 1.5f, 0.1f}, {1.3f, 0.9f}, Ahead, 0.65f);
    }
    SideDoor(prop, logs, {0, 0, 0.04f});
    prop.Block(logs, {0, 2.5f, 0.55f}, {size.x, 0.14f, 1.1f});
    Railing(prop, Planks, {{-5.5f, 2.6f, 0}, {-5.5f, 2.6f, 1.1f}, {5.5f, 2.6f, 1.1f}, {5.5f, 2.6f, 0}});
    prop.Light({0, 2.35f, 0.8f}, 12);
}

// A roof on posts over whatever must stay dry, 27 m by 9.
void OpenBarn(Prop& prop) {
    constexpr float Height = 6;
    prop.Wall(Plaster, {0, 0, -8.9f}, {27, Height, 0.2f});
    Ribs(prop, Plaster, {0, Height / 2, -8.8f}, {27, Height}, Ahead, 1);
    prop.GableRoof(RoofSheet, Plaster, {0, Height, -4.5f}, {27, 1.6f, 9}, 0.8f);
    prop.Block(Accented, {0, Height - 0.5f, -0.1f}, {27, 0.5f, 0.3f});
    for (float x : Steps(-13.3f, 13.3f, 2)) prop.Wall(Steel, {x, 0, -0.2f}, {0.35f, Height, 0.35f});
    prop.Light({0, Height - 0.7f, -2}, 18);
}

}  // namespace

PropRecipes HallProps() {
    const auto docks = [](Roof roof) { return [roof](Prop& prop) { DockHall(prop, roof, 54, 5, 9); }; };
    const auto workshop = [](Roof roof, Vec3 size) { return [=](Prop& prop) { Workshop(prop, roof, size); }; };
    return {{"warehouse", 4, [](Prop& prop) { DockHall(prop, Roof::Gables, 44, 6, 7.2f); }},
            {"flat dock hall", 4, docks(Roof::Flat)},
            {"gabled dock hall", 4, docks(Roof::Gables)},
            {"sawtooth dock hall", 4, docks(Roof::Sawtooth)},
            {"barrel dock hall", 4, docks(Roof::Barrel)},
            {"factory", 4, workshop(Roof::Sawtooth, {36, 10, 22})},
            {"mill", 4, workshop(Roof::Gables, {26, 8, 20})},
            {"machine barn", 3, workshop(Roof::Barrel, {24, 7.5f, 16})},
            {"office", 3, Office},
            {"gatehouse", 2, Gatehouse},
            {"site huts", 2, SiteHuts},
            {"lodge", 3, Lodge},
            {"open barn", 3, OpenBarn}};
}

}  // namespace content::world
