// The buildings by which one knows a town. Each fits a square's back, 60 by 38 m, or a village's, 32 by 28 m.
#include "content/world/models/Prop.h"

namespace content::world {
namespace {

const Look Copper{Hex(0x4E8070), Made::Plastic}, Gold{Hex(0xC9A040), Made::Metal}, Slate{Hex(0x4A4E54), Made::Wall};
constexpr Vec3 Fronts[] = {{0, 0, 1}, {1, 0, 0}, {0, 0, -1}, {-1, 0, 0}};

void Clock(Prop& prop, Vec3 middle, float radius, Vec3 out) {
    prop.Disc(Gold, middle + out * 0.1f, radius, out);
    prop.Disc({Hex(0xE8DFC6), Made::LampSign}, middle + out * 0.2f, radius * 0.86f, out);
    const Vec3 hub = middle + out * 0.3f, right = cross(out, Up);
    prop.Beam(Steel, hub, hub + (Up * 0.6f + right * 0.45f) * radius, radius * 0.06f);
    prop.Beam(Steel, hub, hub + (Up * 0.25f - right * 0.45f) * radius, radius * 0.08f);
    for (int hour = 0; hour < 12 && !prop.IsFar(); hour++) {
        const Vec2 mark = Heading(float(hour) * 30) * radius * 0.72f;
        prop.Plate(Steel, hub + right * mark.x + Up * mark.y, Vec2(radius * 0.09f), out);
    }
}

void Portal(Prop& prop, Vec3 foot, float width) {
    const Look door{Hex(0x3A281E), Made::Matt};
    prop.Plate(door, foot + Vec3(0, width * 0.6f, 0.1f), {width, width * 1.2f});
    prop.Disc(door, foot + Vec3(0, width * 1.2f, 0.1f), width / 2);
    prop.Disc(Stone, foot + Vec3(0, width * 1.2f, 0.05f), width * 0.66f);
}

void Body(Prop& prop, Vec3 foot, Vec3 size, Vec2 pitch) {
    prop.Storeys(Made::Facade, foot, size, pitch);
    prop.Block(Stone, foot + Up * size.y, {size.x + 0.6f, 0.5f, size.z + 0.6f});
    if (foot.y <= 0) prop.Wall(Cement, foot - Up * 2.f, {size.x + 0.4f, 3, size.z + 0.4f});
}

void Steeple(Prop& prop, Vec3 foot, float width, float height, const Look& roof) {
    Body(prop, foot, {width, height, width}, {width, height / 3});
    prop.Taper(roof, foot + Up * (height + 0.5f), Vec2(width + 0.8f), Vec2(width * 0.55f), width * 0.4f);
    prop.Taper(roof, foot + Up * (height + 0.5f + width * 0.4f), Vec2(width * 0.55f), Vec2(0), width * 2);
    prop.Beam(Gold, foot + Up * (height + width * 2.3f), foot + Up * (height + width * 2.9f), 0.15f);
}

void Church(Prop& prop) {
    Body(prop, {0, 0, -3}, {11, 8, 20}, {4, 8});
    prop.GableRoof(Roofing, Plaster, {0, 8.4f, -3}, {11, 6, 20}, 0.5f, true);
    Steeple(prop, {0, 0, 9}, 5.5f, 21, Roofing);
    Portal(prop, {0, 0, 11.95f}, 2.2f);
    for (Vec3 out : Fronts) Clock(prop, Vec3(0, 19.2f, 9) + out * 2.75f, 1.3f, out);
}

void Cathedral(Prop& prop) {
    Body(prop, {6, 0, -2}, {44, 19, 16}, {5.5f, 19});
    prop.GableRoof(Roofing, Plaster, {6, 19.4f, -2}, {44, 11, 16}, 0.5f);
    Body(prop, {10, 0, -2}, {14, 19, 30}, {5, 19});
    prop.GableRoof(Roofing, Plaster, {10, 19.4f, -2}, {14, 11, 30}, 0.4f, true);
    prop.Disc(DarkGlass, {10, 22.5f, 13.1f}, 2.6f);
    Portal(prop, {10, 0, 13.2f}, 4.4f);
    for (float z : {-9.f, 5.f}) Steeple(prop, {-21, 0, z}, 10, 46, Copper);
    for (float x = -12; x < 29 && !prop.IsFar(); x += 5.5f) {
        prop.Block(Stone, {x, 0, -2}, {1, 15, 19.5f});
        prop.Taper(Stone, {x, 15, 7}, Vec2(1.3f), Vec2(0), 5);
    }
}

void ClockTower(Prop& prop) {
    Body(prop, {0, 0, 6}, {12, 34, 12}, {12, 11});
    Portal(prop, {0, 0, 12.25f}, 4.6f);
    for (Vec3 out : Fronts) Clock(prop, Vec3(0, 28, 6) + out * 6.f, 4.4f, out);
    prop.Taper(Roofing, {0, 34.4f, 6}, Vec2(15.5f), Vec2(9), 3.5f);
    prop.Taper(Roofing, {0, 37.9f, 6}, Vec2(9), Vec2(3.4f), 9);
    prop.Storeys(Made::Facade, {0, 46.9f, 6}, {3.2f, 4, 3.2f}, {3.2f, 4});
    prop.Taper(Copper, {0, 50.9f, 6}, Vec2(4.4f), Vec2(0), 11);
    prop.Beam(Gold, {0, 61, 6}, {0, 65, 6}, 0.2f);
    for (float x : {-18.f, 18.f}) {
        Body(prop, {x, 0, 2}, {24, 14, 15}, {3, 3.5f});
        prop.GableRoof(Roofing, Plaster, {x, 14.4f, 2}, {24, 7, 15}, 1);
    }
}

void DomedHall(Prop& prop) {
    Body(prop, {0, 0, -4}, {60, 16, 24}, {3.6f, 5.3f});
    prop.Taper(Copper, {0, 16.5f, -4}, {60, 24}, {50, 12}, 3);
    Body(prop, {0, 16, -4}, {19, 12, 19}, {3.6f, 12});
    prop.Dome(Copper, {0, 28.5f, -4}, 9.6f, 12);
    prop.Column(Gold, {0, 40, -4}, {{1.6f, 0}, {1.4f, 3}, {0.2f, 5}, {0, 9}});
    for (float x : {-25.f, 25.f}) prop.Dome(Copper, {x, 19, -4}, 4.2f, 5);
    prop.Wall(Stone, {0, 0, 11}, {24, 1.2f, 7});
    prop.Block(Stone, {0, 13.2f, 10.5f}, {22, 1.6f, 6});
    prop.GableRoof(Copper, Stone, {0, 14.8f, 10.5f}, {22, 4, 6}, 0.4f, true);
    for (float x : Steps(-9.5f, 9.5f, 5))
        prop.Column(Stone, {x, 1.2f, 12.5f}, {{0.9f, 0}, {0.7f, 0.6f}, {0.6f, 11.3f}, {0.95f, 12}});
    Portal(prop, {0, 1.2f, 8.2f}, 3.6f);
}

void Minaret(Prop& prop, Vec3 foot, float height) {
    const float lower = height * 0.45f, upper = height * 0.72f;
    prop.Column(Plaster, foot,
                {{1.7f, -1},
                 {1.4f, lower},
                 {2.2f, lower + 0.6f},
                 {2.2f, lower + 1.5f},
                 {1.2f, lower + 1.5f},
                 {1.1f, upper},
                 {1.9f, upper + 0.6f},
                 {1.9f, upper + 1.4f},
                 {1, upper + 1.4f},
                 {1, height * 0.86f}},
                24);
    prop.Column(Slate, foot, {{1.2f, height * 0.86f}, {0, height}}, 24);
    prop.Obstacle(foot, {3, 10, 3});
}

void Mosque(Prop& prop) {
    Body(prop, {0, 0, -2}, {40, 11, 30}, {4.4f, 11});
    Body(prop, {0, 11, -2}, {23, 7, 23}, {3, 7});
    prop.Dome(Slate, {0, 18.5f, -2}, 11, 10);
    prop.Column(Gold, {0, 28, -2}, {{0.6f, 0}, {0, 5}});
    for (float hand : {-1.f, 1.f}) {
        for (float z : {-11.f, -2.f, 7.f}) prop.Dome(Slate, {hand * 15.8f, 11.5f, z}, 3.8f, 3.8f);
        for (float z : {-15.f, 14.f}) Minaret(prop, {hand * 24, 0, z}, 56);
    }
    Portal(prop, {0, 0, 13.25f}, 4.6f);
}

void VillageMosque(Prop& prop) {
    Body(prop, {0, 0, -2}, {17, 8, 17}, {4.2f, 8});
    prop.Dome(Copper, {0, 8.5f, -2}, 6.6f, 6.4f);
    Minaret(prop, {11.5f, 0, 6}, 30);
    Portal(prop, {0, 0, 6.75f}, 2.6f);
}

void BroadcastTower(Prop& prop) {
    prop.Column(
        Stone, {0, 0, 0},
        {{14, -1}, {12, 4}, {7, 9}, {4.6f, 30}, {3, 150}, {12, 156}, {14, 163}, {12.5f, 171}, {4, 177}, {2, 196}}, 40);
    prop.Column(DarkGlass, {0, 0, 0}, {{13.2f, 159}, {14.3f, 163}, {13.8f, 166}}, 40);
    prop.Column(SignalRed, {0, 0, 0}, {{1.4f, 196}, {0.5f, 250}});
    prop.Obstacle({0, 0, 0}, {22, 10, 22});
}

void LatticeTower(Prop& prop) {
    constexpr int Tiers = 14;
    const Look iron{Hex(0x6A5A4A), Made::Plastic};
    const auto corner = [](int tier, int index) {
        const float height = 190.f * float(tier) / Tiers;
        return AtHeight(Heading(45 + 90 * float(index)) * (1.2f + 24 * std::exp(-height / 52)), height);
    };
    for (int tier = 0; tier < Tiers; tier++) {
        for (int index = 0; index < 4; index++) {
            prop.Beam(iron, corner(tier, index), corner(tier + 1, index), 2.6f - 0.13f * float(tier));
            for (int hand : {-1, 1})
                prop.Beam(
                    iron, corner(tier, index),
                    tier == 0 ? (corner(1, index) + corner(1, index + hand)) / 2.f : corner(tier + 1, index + hand),
                    0.7f);
            if (tier == 0) prop.Obstacle(corner(0, index), {4, 6, 4});
        }
    }
    for (int tier : {1, 4, Tiers})
        prop.Block(iron, Up * corner(tier, 0).y, Vec3(corner(tier, 0).x * 2 + 4, 3, corner(tier, 0).x * 2 + 4));
    prop.Beam(iron, Up * 190.f, Up * 212.f, 0.7f);
}

void Skyscraper(Prop& prop) {
    prop.Obstacle({0, 0, 0}, {36, 10, 36});
    float top = -1;
    for (Vec2 tier : {Vec2(36, 50), Vec2(29, 58), Vec2(22, 46), Vec2(14, 26), Vec2(8, 14)}) {
        prop.Storeys(Made::Curtain, Up * top, {tier.x, tier.y, tier.x}, {1.9f, 3.6f}, {0.75f, 0.9f, 1.1f});
        top += tier.y;
        prop.Block(Stone, Up * top, {tier.x + 0.6f, 1, tier.x + 0.6f});
    }
    prop.Column(Galvanised, Up * top, {{2.4f, 0}, {0.9f, 12}, {0.1f, 52}});
}

void Arena(Prop& prop) {
    constexpr int Piers = 36;
    const auto at = [](int index, float height) {
        return AtHeight(Heading(360.f * float(index) / Piers) * Vec2(28, 18), height);
    };
    prop.Obstacle({0, 0, 0}, {48, 10, 30});
    for (int index = 0; index < Piers; index++) {
        const int tiers = index > 8 && index < 22 ? 2 : 4;  // one side has fallen
        prop.Block(Stone, at(index, 0), {1.7f, float(tiers) * 6.5f, 1.7f});
        for (int tier = 1; tier <= tiers; tier++)
            prop.Beam(Stone, at(index, float(tier) * 6.5f - 0.8f), at(index + 1, float(tier) * 6.5f - 0.8f), 1.9f);
        prop.Face({Hex(0x7A6248), Made::Wall},
                  {at(index, 0) * 0.86f, at(index + 1, 0) * 0.86f, at(index + 1, 15) * 0.86f, at(index, 15) * 0.86f},
                  at(index, 0));
    }
}

void Pyramid(Prop& prop) {
    const Look sandstone{Hex(0xC2A06C), Made::Wall};
    for (float step = 0; step < 36; step += 2) prop.Block(sandstone, Up * step * 0.8f, {38 - step, 1.6f, 38 - step});
    prop.Obstacle({0, 0, 0}, {38, 6, 38});
    for (float x : {-26.f, 26.f}) {
        prop.Taper(sandstone, {x, 0, 12}, Vec2(2.6f), Vec2(1.6f), 20);
        prop.Taper(Gold, {x, 20, 12}, Vec2(1.6f), Vec2(0), 2);
    }
}

void Windmill(Prop& prop) {
    prop.Column(Plaster, {0, 0, 0}, {{5.2f, -1}, {4.6f, 5}}, 16);
    prop.Column(Wood, {0, 0, 0}, {{6.4f, 5}, {6.4f, 5.3f}, {4.4f, 5.3f}, {2.7f, 17}}, 16);
    prop.Dome(Roofing, {0, 17, 0}, 3.1f, 2.8f);
    prop.Obstacle({0, 0, 0}, {9, 8, 9});
    const Vec3 hub(0, 17.5f, 4.6f);
    for (float angle : {25.f, 115.f, 205.f, 295.f}) {
        const Vec3 arm(Heading(angle), 0), aside(arm.y * 2.2f, -arm.x * 2.2f, 0);
        prop.Beam(Wood, hub - Vec3(0, 0, 2), hub + arm * 11.5f, 0.3f);
        for (float z : {-1.f, 1.f})
            prop.Face(Whitewash,
                      {hub + arm * 2.5f, hub + arm * 11.5f, hub + arm * 11.5f + aside, hub + arm * 2.5f + aside},
                      {0, 0, z});
    }
}

}  // namespace

PropRecipes LandmarkProps() {
    return {{"church", 5, Church},
            {"cathedral", 5, Cathedral},
            {"clock tower", 5, ClockTower},
            {"domed hall", 5, DomedHall},
            {"mosque", 5, Mosque},
            {"village mosque", 5, VillageMosque},
            {"broadcast tower", 5, BroadcastTower},
            {"lattice tower", 5, LatticeTower},
            {"skyscraper", 5, Skyscraper},
            {"arena", 4, Arena},
            {"pyramid", 5, Pyramid},
            {"windmill", 4, Windmill}};
}

}  // namespace content::world
