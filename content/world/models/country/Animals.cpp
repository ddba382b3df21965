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
    uint32_t mane = 0;
    float hump = 0;
    bool pied = false;
};

const Beast Beasts[] = {
    {"cow", {0.8f, 0.85f, 1.75f}, 0.68f, 0.15f, {1.2f, 1.4f}, {1.6f, 1.02f}, 0.4f, 0.34f, 0xD9D4C6, 0, 0, true},
    {"sheep", {0.62f, 0.58f, 1.05f}, 0.36f, 0.08f, {0.66f, 0.92f}, {0.9f, 0.72f}, 0.26f, 0.2f, 0x2E2A26},
    {"horse", {0.56f, 0.72f, 1.6f}, 0.92f, 0.14f, {1.2f, 2.08f}, {1.62f, 1.62f}, 0.34f, 0.27f, 0, 0x241A14},
    {"camel", {0.7f, 0.8f, 1.7f}, 1.25f, 0.13f, {1.5f, 2.35f}, {1.95f, 2.25f}, 0.26f, 0.24f, 0, 0, 0.5f},
    {"giraffe", {0.75f, 1, 1.7f}, 1.9f, 0.15f, {1.7f, 5}, {2.25f, 4.75f}, 0.28f, 0.28f, 0, 0x7A4A24},
};

const Look Hoof{Hex(0x26211D), Made::Matt};

/// Where a body is cut across, and how wide and high it is there.
struct Cut {
    Vec3 middle;
    Vec2 half;
};

/// One skin over all cuts, which follow each other from tail to nose.
void AddSkin(Prop& prop, const Look& look, std::span<const Cut> cuts) {
    const int last = int(cuts.size()) - 1;
    std::vector<Line3> rings;
    for (int i = 0; i <= last; i++) {
        const Vec3 ahead = normalize(cuts[std::min(i + 1, last)].middle - cuts[std::max(i - 1, 0)].middle);
        const Vec3 right(1, 0, 0), up = cross(ahead, right);
        Line3& ring = rings.emplace_back();
        for (const Vec2& point : Circle({0, 0}, 1, prop.IsNear() ? 10 : 6))
            ring.push_back(cuts[i].middle + right * point.x * cuts[i].half.x + up * point.y * cuts[i].half.y);
    }
    prop.mesh.Loft(look, rings);
}

// It tapers, and is closed at both ends.
void AddLimb(Prop& prop, const Look& look, Vec3 from, Vec3 to, Vec2 thickness) {
    const float span = distance(from, to);
    const Vec2 radii = thickness / 2.f;
    const Line2 rounded{{span + 0.5f * radii.y, 0}, {span, radii.y}, {0, radii.x}, {-0.6f * radii.x, 0}};
    prop.mesh.Lathe(look, prop.IsNear() ? rounded : Line2{rounded[1], rounded[2]}, prop.IsNear() ? 6 : 3,
                    At(from) * glm::mat4_cast(Quat(Vec3(1, 0, 0), (to - from) / span)));
}

void AddLeg(Prop& prop, const Beast& beast, const Look& points, Vec3 hip, float hand) {
    const float fore = hip.z > 0 ? 1.f : -1.f;
    const Vec3 knee(hip.x, 0.52f * beast.legs, hip.z + (fore > 0 ? 0.05f : -0.09f)),
        foot(hip.x, 0.1f * beast.legs, hip.z + 0.06f * hand), ground(foot.x, -0.1f, foot.z + 0.03f);
    AddLimb(prop, Plaster, hip, knee, {beast.body.x * (fore > 0 ? 0.42f : 0.56f), beast.limb});
    AddLimb(prop, points, knee, foot, {beast.limb, 0.62f * beast.limb});
    if (prop.IsNear()) AddLimb(prop, Hoof, foot, ground, {0.75f * beast.limb, 1.1f * beast.limb});
}

void AddHead(Prop& prop, const Beast& beast, const Look& points) {
    const Vec3 poll(0, beast.poll.y, beast.poll.x), nose(0, beast.nose.y, beast.nose.x);
    const float size = beast.head / 2;
    const auto cut = [&](float way, Vec2 half) { return Cut{mix(poll, nose, way), half * size}; };
    AddSkin(prop, points,
            std::array{cut(-0.12f, {0.3f, 0.3f}), cut(0, {0.75f, 0.85f}), cut(0.3f, {0.8f, 1.1f}),
                       cut(0.68f, {0.55f, 0.7f}), cut(0.9f, {0.55f, 0.62f}), cut(1.02f, {0.3f, 0.35f})});
    if (!prop.IsNear()) return;
    for (float hand : {-1.f, 1.f}) {
        prop.mesh.Tube(points, {poll + Vec3(hand * 0.4f, 0.6f, 0) * size, poll + Vec3(hand * 0.9f, 2, -0.1f) * size},
                       0.035f, 4);
        prop.mesh.Ball(Hoof, mix(poll, nose, 0.3f) + Vec3(hand * 0.74f, 0.35f, 0) * size, Vec3(0.14f * size), 4);
    }
}

void AddHair(Prop& prop, const Beast& beast, Vec3 withers, Vec3 rump) {
    const Look hair = beast.mane ? Look{Hex(beast.mane), Made::Matt} : Plaster;
    const Vec3 poll(0, beast.poll.y, beast.poll.x), crest = Vec3(0, 0.5f, -0.6f) * beast.neck;
    if (beast.mane)
        AddSkin(
            prop, hair,
            std::array{Cut{withers, {0.02f, 0.03f}}, Cut{mix(withers, poll, 0.5f) + crest, {0.045f, 0.11f}},
                       Cut{poll + crest * 0.7f, {0.045f, 0.09f}}, Cut{poll + Vec3(0, 0.04f, 0.12f), {0.03f, 0.03f}}});
    const float thick = beast.mane ? 0.075f : 0.035f;
    const Vec3 tip = rump - Vec3(0, 0.85f * beast.body.y, 0.2f);
    AddSkin(prop, hair,
            std::array{Cut{tip, Vec2(0.02f)}, Cut{mix(tip, rump, 0.35f) - Vec3(0, 0, 0.04f), Vec2(thick)},
                       Cut{rump, Vec2(0.03f)}});
}

void BuildBeast(Prop& prop, const Beast& beast) {
    const Look points = beast.points ? Look{Hex(beast.points), Made::Matt} : Plaster;
    const Vec3 middle = Up * (beast.legs + beast.body.y * 0.4f), half = beast.body / 2.f;
    const Vec3 poll(0, beast.poll.y, beast.poll.x), chest = middle + Vec3(0, 0.1f * half.y, 0.92f * half.z);
    const auto cut = [&](float up, float ahead, Vec2 size) {
        return Cut{middle + Vec3(0, up * half.y, ahead * half.z), size * Vec2(half)};
    };
    const auto neck = [&](float way, float size) {
        return Cut{mix(chest, poll, way), Vec2(0.36f, 0.58f) * glm::mix(beast.body.y, beast.neck, size)};
    };
    AddSkin(prop, Plaster,
            std::array{cut(0.2f, -1.12f, {0.35f, 0.35f}), cut(0.1f, -0.95f, {0.8f, 0.78f}),
                       cut(0.06f, -0.6f, {1, 0.95f}), cut(0, -0.1f, {0.98f, 0.92f}), cut(0, 0.4f, {0.95f, 0.98f}),
                       cut(0.06f, 0.75f, {0.82f, 0.9f}), neck(0.25f, 0.6f), neck(0.6f, 0.95f), neck(0.97f, 1.1f)});
    if (beast.pied) AddSkin(prop, points, std::array{cut(0, -0.1f, {1, 0.94f}), cut(0, 0.4f, {0.97f, 1})});  // a belt
    if (beast.hump > 0)
        prop.mesh.Ball(Plaster, middle + Up * half.y * 0.7f, {0.28f, beast.hump, 0.45f}, prop.Sides(10));
    AddHead(prop, beast, points);
    if (prop.IsNear())
        AddHair(prop, beast, middle + Vec3(0, 0.85f * half.y, 0.7f * half.z),
                middle + Vec3(0, 0.4f * half.y, -1.1f * half.z));
    for (Vec2 corner : {Vec2(-1, -1), Vec2(1, -1), Vec2(1, 1), Vec2(-1, 1)})
        AddLeg(prop, beast, points, AtHeight(corner * OnMap(half) * Vec2(0.48f, 0.74f), middle.y - 0.1f * half.y),
               corner.x);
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
