// What grazes beside the road. All have four legs and differ in their numbers; their hide is the first colour.
#include "content/world/models/country/Families.h"

namespace content::world {
namespace {

struct Beast {
    const char* name;
    Vec3 body;         // width, height, length
    float legs, limb;  // their length and thickness
    Vec2 poll, nose;   // ahead and up: where the neck ends, and the head
    float neck, head;  // thickness
    uint32_t points;   // the colour of legs and head; 0: as the hide
    float hump = 0;
    bool pied = false;
};

const Beast Beasts[] = {
    {"cow", {0.8f, 0.85f, 1.75f}, 0.68f, 0.15f, {1.2f, 0.72f}, {1.42f, 0.2f}, 0.3f, 0.28f, 0xD9D4C6, 0, true},
    {"sheep", {0.62f, 0.58f, 1.05f}, 0.36f, 0.08f, {0.66f, 0.48f}, {0.8f, 0.15f}, 0.2f, 0.16f, 0x2E2A26},
    {"horse", {0.6f, 0.7f, 1.6f}, 0.92f, 0.13f, {1.15f, 2}, {1.55f, 1.6f}, 0.24f, 0.22f, 0},
    {"camel", {0.7f, 0.8f, 1.7f}, 1.25f, 0.13f, {1.5f, 2.35f}, {1.95f, 2.3f}, 0.2f, 0.22f, 0, 0.5f},
    {"giraffe", {0.75f, 1, 1.7f}, 1.9f, 0.15f, {1.7f, 5}, {2.25f, 4.8f}, 0.2f, 0.26f, 0},
};

// It tapers, and is closed at both ends.
void AddLimb(Prop& prop, const Look& look, Vec3 from, Vec3 to, Vec2 thickness) {
    const float span = distance(from, to);
    const Vec2 radii = thickness / 2.f;
    const Line2 rounded{{span + 0.5f * radii.y, 0}, {span, radii.y}, {0, radii.x}, {-0.6f * radii.x, 0}};
    prop.mesh.Lathe(look, prop.IsNear() ? rounded : Line2{rounded[1], rounded[2]}, prop.IsNear() ? 5 : 3,
                    At(from) * glm::mat4_cast(Quat(Vec3(1, 0, 0), (to - from) / span)));
}

void AddHead(Prop& prop, const Beast& beast, const Look& points, Vec3 shoulders) {
    const Vec3 poll(0, beast.poll.y, beast.poll.x), nose(0, beast.nose.y, beast.nose.x);
    AddLimb(prop, Plaster, shoulders, poll, {beast.body.x * 0.75f, beast.neck});
    AddLimb(prop, points, poll, nose, {beast.head * 1.25f, beast.head * 0.7f});
    for (float hand : {-1.f, 1.f})
        if (prop.IsNear()) prop.mesh.Tube(points, {poll, poll + Vec3(hand, 0.8f, -0.2f) * beast.head}, 0.035f, 3);
}

void BuildBeast(Prop& prop, const Beast& beast) {
    const Look points = beast.points ? Look{Hex(beast.points), Made::Matt} : Plaster;
    const Vec3 middle = Up * (beast.legs + beast.body.y * 0.4f), half = beast.body / 2.f;
    const int sides = prop.IsNear() ? 9 : 6;
    prop.mesh.Ball(Plaster, middle, half * Vec3(1, 1, 1.15f), sides);
    if (beast.pied) prop.mesh.Ball(points, middle + Vec3(0, -0.04f, 0.1f), half * Vec3(1.07f, 1.05f, 0.55f), sides);
    if (beast.hump > 0) prop.mesh.Ball(Plaster, middle + Up * half.y * 0.7f, {0.28f, beast.hump, 0.45f}, sides);
    AddHead(prop, beast, points, middle + Vec3(0, 0.08f, half.z * 0.62f));
    for (Vec2 corner : {Vec2(-1, -1), Vec2(1, -1), Vec2(1, 1), Vec2(-1, 1)}) {
        const Vec3 hip = AtHeight(corner * OnMap(half) * Vec2(0.42f, 0.68f), middle.y);
        const Vec3 knee(hip.x, 0.6f * beast.legs, hip.z + 0.06f * corner.y),
            hoof(hip.x, -0.1f, hip.z + 0.12f * corner.x);
        AddLimb(prop, Plaster, hip, knee, {beast.body.x * 0.55f, beast.limb});
        AddLimb(prop, points, knee, hoof, {beast.limb, 0.7f * beast.limb});
    }
    if (prop.IsNear())
        prop.mesh.Tube(Plaster, {middle + Vec3(0, 0.15f, -half.z), middle - Vec3(0, half.y, half.z + 0.25f)}, 0.04f, 3);
    for (MeshPoint& point : prop.mesh.vertices) point.uv = Vec2(0);  // or the shader would give it windows
}

}  // namespace

PropRecipes AnimalProps() {
    PropRecipes recipes;
    for (const Beast& beast : Beasts)
        recipes.push_back({beast.name, 1, [&beast](Prop& prop) { BuildBeast(prop, beast); }});
    return recipes;
}

}  // namespace content::world
