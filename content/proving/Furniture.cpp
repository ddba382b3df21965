// What stands on the proving ground.
#include "content/proving/Course.h"
#include "content/world/models/Prop.h"
#include "content/world/plan/towns/HouseKits.h"
#include "content/world/surfaces/Paving.h"
#include "engine/object/Log.h"

namespace content::proving {

using namespace world;

namespace {

constexpr uint32_t Cargo[] = {0x8A3420, 0x1F4476, 0x2C5440, 0xB9B6AE, 0xB08A2A};
constexpr uint32_t Plasters[] = {0xD8C7A4, 0xC9A58C, 0xB9C2B4, 0xE0D8C8, 0xC7B07A, 0xA9B4BE};
const vec3 Orange = Hex(0xE2571E), Petrol = Hex(0x14323F);

// The height is that of a road, and rise makes up the difference: KerbHeight on a pavement, which
// RoadHeight does not know of, and -0.15 on the grass.
void Put(Course& course, std::string model, vec2 point, float yaw = 0, vec3 paint = Orange, vec3 accent = Petrol,
         float rise = 0) {
    course.things.push_back({std::move(model), AtHeight(point, RoadHeight(point) + rise), yaw, paint, accent});
}

// The number of things so far is the seed, so each bake picks the same colours, but a thing put in
// earlier shifts the choices after it. Two calls within one Put see the same number, so the same
// list gives the same colour twice.
vec3 OneOf(const Course& course, std::span<const uint32_t> colours) {
    return Hex(colours[size_t(Chance(uint32_t(course.things.size())) * float(colours.size())) % colours.size()]);
}

/// Over the road, for those who come from behind it.
void AddGantry(Course& course, std::string_view words, Place place, float span = 12) {
    Prop gantry;
    const float height = 0.8f, width = TextWidth(words, height) + 1.6f;
    // The posts start 1 m below the road, which carries them into the lower grass beside it.
    for (const float side : {-span / 2, span / 2}) gantry.Block(Galvanised, {side, -1, 0}, {0.3f, 8.2f, 0.3f});
    for (const float y : {5.9f, 6.9f}) gantry.Beam(Galvanised, {-span / 2, y, 0}, {span / 2, y, 0}, 0.16f);
    gantry.Block(HousePetrol, {0, 5.6f, 0}, {width, 1.7f, 0.36f}, 0.04f);
    gantry.Block(HouseOrange, {0, 5.45f, 0}, {width, 0.15f, 0.36f});
    for (const float face : {-1.0f, 1.0f})
        gantry.Words({Hex(0xF6F0E2), Made::LampSign}, words, {0, 6.45f, face * 0.18f}, height, {0, 0, face});
    course.structures.Add(gantry.mesh, At(AtHeight({place.x, place.z}, RoadHeight({place.x, place.z})), place.heading));
}

void FurnishYard(Course& course) {
    Put(course, "warehouse", {-30, -129}, 0, Orange, Orange);
    for (const float x : {-48.0f, -19.2f}) Put(course, "parked trailer", {x, -116}, 0, Hex(0xDEDDD6));
    // The stacks flank PerpendicularBay, whose middle is z = -98, at 5.4 and 8.2 m to either side.
    // Moving the bay means moving them as well.
    for (const float z : {-103.4f, -92.6f, -106.2f, -89.8f})
        Put(course, "container stack", {6, z}, 90, OneOf(course, Cargo), OneOf(course, Cargo));
    for (const float x : Steps(2, 13.2f, 4)) Put(course, "container", {x, -130}, 0, OneOf(course, Cargo));
    // Each floodlight turns to (-30, -85), near the middle of the yard. A yaw of 0 looks along +z,
    // so x goes first into atan2: from (-75, -40) the way is (45, -45), a yaw of 135.
    for (const vec2& point : {vec2(-75, -100), {-75, -40}, {17, -116}, {17, -76}, {-14, -37}, {-46, -37}})
        Put(course, "floodlight", point, Degrees(std::atan2(-30 - point.x, -85 - point.y)));
    Put(course, "gatehouse", {-72, -50}, 180);
    Put(course, "fuel tank", {-68, -132}, 90);
    Put(course, "forklift", {-9, -124}, 140);
    Put(course, "pallets", {-5, -129}, 10);
    Put(course, "barrels", {-56, -130}, 0, Hex(0x1F4476));
    Put(course, "tyres", {-73, -118});
    Put(course, "pipes", {10, -44}, 90);
    for (const float x : Steps(-52, -40, 2)) Put(course, "flag", {x, -34}, 0, Orange, Petrol, -0.15f);
}

/// A row of shops with their fronts on a line, looking to its right.
void AddShops(Course& course, vec2 from, vec2 to) {
    const std::vector<const HouseKit*> kits = HouseKitsFor(Architecture::Central, HouseUse::Shop);
    // The order of from and to decides which way the fronts look: a row running towards +z has out
    // = (1, 0) and a yaw of 90, and swapping the ends turns it round.
    const vec2 along = normalize(to - from), out(along.y, -along.x);
    const float yaw = Degrees(std::atan2(out.x, out.y)), length = distance(from, to);
    // The row ends at the first kit that does not fit, so part of the length may stay empty. The
    // list of kits must not be empty, as its size is a divisor.
    for (float used = 0; true;) {
        // Every shop puts two things, the house and its shop model, so half the count moves on by
        // one per shop, and kits and trades take turns.
        const size_t number = course.things.size();
        const HouseKit& kit = *kits[number / 2 % kits.size()];
        if (used + kit.width > length) break;
        const vec2 door = from + along * (used + kit.width / 2);
        Put(course, kit.name, door, yaw, OneOf(course, Plasters), Hex(0x7A4630), KerbHeight);
        Put(course, ShopModel(Tongue::English, Trade(number / 2 % Trades)), door, yaw, OneOf(course, Cargo), Petrol,
            KerbHeight);
        used += kit.width;
    }
    for (float at = 6; at < length; at += 22)
        Put(course, "banner lamp", from + along * at + out * 3.4f, yaw, Orange, Petrol, KerbHeight);
}

void FurnishTown(Course& course) {
    AddShops(course, {-38.5f, 33}, {-38.5f, 128});
    AddShops(course, {-21.5f, 62}, {-21.5f, 31});
    AddShops(course, {-21.5f, 129}, {-21.5f, 98});
    AddShops(course, {25, 71.5f}, {-7, 71.5f});
    AddShops(course, {-7, 88.5f}, {25, 88.5f});
    const auto onPavement = [&](const char* model, vec2 point, float yaw) {
        Put(course, model, point, yaw, Orange, Petrol, KerbHeight);
    };
    onPavement("fountain", {-14, 67.5f}, 0);
    onPavement("bench", {-19.5f, 65}, -90);
    onPavement("market stall", {-13, 94}, 180);
    onPavement("cafe table", {-18.5f, 94}, 0);
    onPavement("planter", {-18, 90}, 0);
    onPavement("bus stop", {-36.8f, 108}, 90);
    onPavement("give way", {-16, 85.2f}, 90);
}

void FurnishRoads(Course& course) {
    for (const float z : Steps(-135, 135, 9)) {
        // Lamps come every 30 m and make room for joining roads: on the east side the one at z =
        // 75 is left out for the town road at 80.
        if (std::abs(z + 60) > 8 && std::abs(z) < 125) Put(course, "lamp", {-95.5f, z}, 90);
        if (std::abs(z + 60) > 8 && std::abs(z - 80) > 8) Put(course, "lamp", {84.5f, z}, 90);
    }
    for (const float z : Steps(-150, 150, 12))
        for (const float x : {144.8f, 155.2f}) Put(course, "post", {x, z});
    for (const float end : {1.0f, -1.0f}) {
        for (const float angle : Steps(35, 145, 8)) {
            // The angle runs as in Oval, but 97 m out, which is 7 m beyond the middle of the road.
            // At the +z end the outward heading is angle - 90; the other end needs half a turn
            // more, and 125 - 180 is -55, so the boards stand alike in both bends.
            const vec2 out = vec2(-std::cos(Radians(angle)), std::sin(Radians(angle))) * end;
            Put(course, "chevron", vec2(0, 150 * end) + out * 97.0f, angle - 90 + (end > 0 ? 125 : -55), Orange, Petrol,
                -0.15f);
        }
    }
    // These stand far outside the level site, so BuildLandscape later replaces their height with
    // that of the ground.
    for (const vec2& point : {vec2(-420, 380), {-300, 520}, {-560, 250}}) Put(course, "wind turbine", point, 150);

    AddGantry(course, "PROVING GROUND", {-90, 90}, 13);
    AddGantry(course, "SLALOM", {45, -32}, 22);
    AddGantry(course, "HILL 8 %", {150, -118});
    AddGantry(course, "UNEVEN ROAD", {-150, -96});
    AddGantry(course, "KERBS", {-150, 64});
}

}  // namespace

void Furnish(Course& course) {
    FurnishYard(course);
    FurnishTown(course);
    FurnishRoads(course);
}

}  // namespace content::proving
