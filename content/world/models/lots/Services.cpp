// The buildings that drivers stop at.
#include "content/world/models/Prop.h"

namespace content::world {
namespace {

const Look Cream{Hex(0xF6E8C8), Made::LampSign};
constexpr Vec3 Light{0.75f, 0.74f, 0.7f};

void Pump(Prop& prop, Vec3 foot) {
    prop.Block(HousePetrol, foot, {1, 1.8f, 0.62f}, 0.06f);
    prop.Block(HouseOrange, foot + Up * 1.8f, {1.06f, 0.26f, 0.66f}, 0.05f);
    for (float hand : {-1.f, 1.f}) {
        prop.Plate({Hex(0x9FE8FF), Made::Screen}, foot + Vec3(0, 1.4f, hand * 0.32f), {0.5f, 0.26f}, {0, 0, hand});
        const Line3 hose{foot + Vec3(0.42f, 1.1f, hand * 0.33f), foot + Vec3(0.4f, 0.35f, hand * 0.5f),
                         foot + Vec3(0.2f, 0.85f, hand * 0.34f)};
        if (prop.IsNear()) prop.mesh.Tube(Tyre, Bend(hose, 0.3f, 4), 0.022f, 4);
    }
}

// Its lanes run along x, at z = 4.5 and -4.5, between three islands.
void FillingStation(Prop& prop) {
    constexpr float Height = 5.6f;
    prop.Block(Whitewash, Up * Height, {14, 0.95f, 22}, 0.1f);
    prop.Block({Hex(0xE2571E), Made::LampSign}, Up * (Height + 0.12f), {14.08f, 0.22f, 22.08f}, 0.05f);
    for (Vec3 out : {Vec3(0, 0, 1), Vec3(0, 0, -1), Vec3(1, 0, 0), Vec3(-1, 0, 0)})
        prop.Words(HousePetrol, "RIGWAY FUEL", Up * (Height + 0.64f) + out * Vec3(7, 0, 11), 0.46f, out);
    for (float z : {-9.f, 0.f, 9.f}) {
        prop.Wall(Stone, {0, 0, z}, {8.4f, 0.2f, 1.5f}, 0.05f);
        prop.Obstacle({0, 0, z}, {7.4f, Height, 0.7f});
        for (float hand : {-1.f, 1.f}) {
            prop.Block(Whitewash, {hand * 3.3f, 0, z}, {0.44f, Height, 0.44f}, 0.05f);
            if (!prop.IsFar()) Pump(prop, {hand * 1.4f, 0.2f, z});
        }
    }
    for (float z : {-4.5f, 4.5f}) {
        for (float x : {-4.f, 0.f, 4.f}) prop.Plate(Shining, {x, Height - 0.02f, z}, {0.6f, 1.4f}, -Up);
        prop.Light({0, Height - 0.3f, z}, 20, {1, 0.92f, 0.76f});
    }
}

void PriceBoard(Prop& prop) {
    prop.Wall(HousePetrol, {0, 0, 0}, {2.2f, 7.4f, 0.4f}, 0.06f);
    prop.Block({Hex(0xE2571E), Made::LampSign}, {0, 5.9f, 0}, {2, 1.3f, 0.44f});
    for (float z : {-1.f, 1.f}) {
        prop.Words(Cream, "RW", {0, 6.55f, z * 0.22f}, 0.7f, {0, 0, z});
        float y = 5.1f;
        for (std::string_view line : {"DIESEL", "FOOD", "REST", "24 H"}) {
            prop.Words({Hex(0xFFD27A), Made::LampSign}, line, {0, y, z * 0.2f}, 0.34f, {0, 0, z});
            y -= 0.85f;
        }
    }
}

// One storey with a glazed front on z = 0 and its name on the fascia.
void Pavilion(Prop& prop, Vec3 size, const Look& fascia, std::string_view name, Made front) {
    const Vec3 foot(0, 0, -size.z / 2);
    prop.Wall({Light, Made::Wall}, foot - Up, size + Up);
    Prop windows(prop.detail);
    windows.Storeys(front, {0, 0.2f, 0}, {size.x - 1, size.y - 1.1f, 0.2f}, {3, size.y});
    for (MeshPoint& vertex : windows.mesh.vertices) vertex.color = Vec3(1.5f);
    prop.Add(windows, Mat4(1));
    prop.Block(fascia, foot + Vec3(0, size.y - 0.8f, 0.4f), {size.x + 0.5f, 1, size.z + 1.2f}, 0.06f);
    prop.Words(Cream, name, {0, size.y - 0.3f, 1}, 0.5f);
    prop.Block(Galvanised, foot + Up * (size.y + 0.2f), {2, 0.8f, 1.4f});
    prop.Light({0, size.y - 1, 1.6f}, 13);
}

void Motel(Prop& prop) {
    prop.Obstacle({0, 0, -4.5f}, {40, 6, 9});
    prop.Storeys(Made::Facade, {0, 0, -4.5f}, {40, 6.2f, 9}, {3.3f, 3.1f}, Vec3(0.5f) + Light);
    prop.GableRoof({Hex(0x4A4E52), Made::Wall}, Whitewash, {0, 6.2f, -4}, {40, 2.4f, 10}, 0.8f);
    prop.Block(Whitewash, {0, 3, 0.7f}, {40, 0.2f, 1.4f});
    prop.Block(Accented, {0, 3.4f, 1.35f}, {40, 0.7f, 0.06f});
    for (float x : Steps(-19.8f, 19.8f, 6)) prop.Block(Whitewash, {x, 0, 1.3f}, {0.18f, 6.2f, 0.18f});
    prop.Block(HousePetrol, {0, 7.4f, 0}, {9, 1.9f, 0.2f});
    prop.Words({Hex(0xFFA050), Made::LampSign}, "MOTEL", {0, 8.35f, 0.1f}, 1.2f);
    prop.Light({0, 2.8f, 2}, 16);
}

void PoliceStation(Prop& prop) {
    const Look blue{Hex(0x1D4F9C), Made::Plastic};
    // Two wings, the rear and the upper storey enclose a porch of 9 by 7 metres, which holds the front room.
    const Prop::Solid parts[] = {{{-8.75f, 0, -6}, {8.5f, 7, 12}},
                                 {{8.75f, 0, -6}, {8.5f, 7, 12}},
                                 {{0, 0, -9.5f}, {9, 3.5f, 5}},
                                 {{0, 3.5f, -6}, {9, 3.5f, 12}}};
    for (const auto& [foot, size] : parts) {
        prop.Obstacle(foot, size);
        prop.Storeys(Made::Facade, foot, size, {2.9f, 3.5f}, Vec3(0.5f) + Light);
    }
    prop.Block(blue, {0, 7, -6}, {26.5f, 1.3f, 12.5f}, 0.06f);
    prop.Words(Cream, "POLICE", {0, 7.65f, 0.25f}, 0.85f);
    prop.Block(DarkGlass, {0, 0, -6.95f}, {3, 2.8f, 0.1f});
    prop.Block(blue, {0, 3.28f, -2.5f}, {9.6f, 0.25f, 9});
    prop.Beam(Galvanised, {9, 8, -8}, {9, 17, -8}, 0.12f);
    prop.Light({0, 2.7f, 2}, 14);
}

void PicnicTable(Prop& prop) {
    prop.Block(Wood, {0, 0.7f, 0}, {2, 0.07f, 0.8f});
    for (float hand : {-0.75f, 0.75f}) {
        prop.Block(Wood, {0, 0.42f, hand}, {2, 0.06f, 0.3f});
        prop.Taper(Wood, {hand, 0, 0}, {0.08f, 1.7f}, {0.08f, 0.5f}, 0.7f);
    }
}

}  // namespace

PropRecipes ServiceProps() {
    return {{"filling station", 3, FillingStation},
            {"price board", 2, PriceBoard},
            {"market", 3,
             [](Prop& prop) { Pavilion(prop, {20, 4.4f, 8}, HousePetrol, "SHOP  -  FOOD  -  COFFEE", Made::Shop); }},
            {"toilets", 2,
             [](Prop& prop) { Pavilion(prop, {8, 3.6f, 6}, {Hex(0x2F6B45), Made::Plastic}, "WC", Made::Facade); }},
            {"motel", 3, Motel},
            {"police station", 3, PoliceStation},
            {"picnic table", 0, PicnicTable}};
}

}  // namespace content::world
