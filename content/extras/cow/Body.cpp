// The cow's shape, hide and bones.
#include "content/extras/cow/Cow.h"
#include "content/kit/Kit.h"
#include "content/people/figure/Clay.h"

namespace content::cow {
namespace {

using namespace people;

const Look White{Hex(0xDAD3C2), Made::Rubber}, Brown{Hex(0x5C3822), Made::Rubber}, Pink{Hex(0xCC9484), Made::Skin};
const Look Black{Hex(0x24201C), Made::Plastic}, Horn{Hex(0xCDBB98), Made::Plastic}, Eye{Hex(0x140E0A), Made::Window};
const Look Brass{Hex(0xB8923A), Made::Metal}, Strap{Hex(0x2E2018), Made::Plastic}, EarTag{Hex(0xE8C020), Made::Plastic};

constexpr vec3 NeckRoot{0, 1.06f, 0.62f}, Poll{0, 1.30f, 1.17f}, Muzzle{0, 1.06f, 1.55f}, JawHinge{0, 1.14f, 1.22f};
constexpr vec3 TailRoot{0, 1.36f, -0.93f}, TailMiddle{0, 0.98f, -1.0f}, Tassel{0, 0.55f, -0.99f};
constexpr vec3 UdderMiddle{0, 0.66f, -0.47f};

float Barrel(vec3 p) {
    float d = Egg(p, {0, 0.98f, -0.08f}, {0.39f, 0.39f, 0.64f});
    d = Melt(d, Egg(p, {0, 1.02f, 0.48f}, {0.26f, 0.39f, 0.32f}), 0.12f);
    d = Melt(d, Slab(p, {0, 1.16f, -0.64f}, {0.24f, 0.22f, 0.28f}, 0.16f), 0.12f);
    d = Melt(d, Limb(p, {0, 1.36f, 0.5f}, {0, 1.35f, -0.86f}, 0.06f, 0.06f), 0.14f);  // the spine
    d = Melt(d, Ball(p, {0.22f, 1.32f, -0.5f}, 0.06f), 0.08f);                        // the hook of the hip
    return Melt(d, Ball(p, {0.1f, 1.29f, -0.9f}, 0.05f), 0.06f);
}

float Throat(vec3 p) {
    const vec3 narrow(p.x * 1.3f, p.y, p.z);
    const float dewlap = Limb({p.x * 2.2f, p.y, p.z}, {0, 0.78f, 0.7f}, {0, 1.08f, 1.12f}, 0.11f, 0.05f) * 0.6f;
    return Melt(Limb(narrow, {0, 1.13f, 0.62f}, {0, 1.24f, 1.1f}, 0.26f, 0.155f) * 0.85f, dewlap, 0.1f);
}

float Ear(vec3 p) {
    p = Euler(0, 12, -12) * (p - vec3(0.235f, 1.33f, 1.16f));
    return Carve(Egg(p, {}, {0.115f, 0.062f, 0.032f}), Egg(p, {0.01f, 0, 0.028f}, {0.08f, 0.038f, 0.026f}), 0.012f);
}

float Skull(vec3 p) {
    float d = Slab(p, {0, 1.295f, 1.235f}, {0.128f, 0.12f, 0.115f}, 0.09f);
    d = Melt(d, Limb(p, {0.015f, 1.27f, 1.29f}, Muzzle + vec3(0.01f, 0.03f, -0.02f), 0.105f, 0.07f), 0.05f);
    d = Melt(d, Limb(p, JawHinge + vec3(0.03f, 0.03f, 0), Muzzle - vec3(0, 0.045f, 0.04f), 0.095f, 0.045f), 0.05f);
    d = Melt(d, Egg(p, Muzzle, {0.098f, 0.072f, 0.078f}), 0.03f);
    d = Melt(d, Ball(p, {0.105f, 1.315f, 1.315f}, 0.034f), 0.03f);  // the brow
    return Carve(d, Ball(p, Muzzle + vec3(0.05f, 0.02f, 0.066f), 0.02f), 0.012f);
}

float Shank(vec3 p, const Leg& leg) {
    const vec3 fetlock = leg.hoof + vec3(0, 0.14f, -0.012f);
    float d = Melt(Ball(p, leg.middle, 0.062f), Limb(p, leg.middle, fetlock, 0.048f, 0.042f), 0.04f);
    d = Melt(d, Ball(p, fetlock, 0.054f), 0.03f);
    d = Melt(d, Limb(p, fetlock, leg.hoof + vec3(0, 0, 0.025f), 0.046f, 0.075f), 0.02f);
    return Common(d, -p.y, 0.01f);
}

float Shoulder(vec3 p) {
    const float blade = Egg(p, Foreleg.top, {0.115f, 0.3f, 0.19f});
    return Melt(blade, Limb(p, {0.195f, 0.8f, 0.5f}, Foreleg.middle, 0.1f, 0.055f), 0.06f);
}

float Haunch(vec3 p) {
    const float thigh = Egg(p, {0.19f, 1.02f, -0.66f}, {0.135f, 0.32f, 0.25f});
    return Melt(thigh, Limb(p, {0.205f, 0.84f, -0.66f}, HindLeg.middle, 0.12f, 0.056f), 0.08f);
}

float Udder(vec3 p) {
    float d = Egg(p, UdderMiddle, {0.14f, 0.16f, 0.19f});
    for (const float along : {-0.07f, 0.07f}) {
        const vec3 teat = UdderMiddle + vec3(0.06f, -0.13f, along);
        d = Melt(d, Limb(p, teat, teat + vec3(0.008f, -0.075f, 0), 0.022f, 0.018f), 0.02f);
    }
    return d;
}

float WholeTail(vec3 p) {
    const float rope =
        std::min(Limb(p, TailRoot, TailMiddle, 0.04f, 0.024f), Limb(p, TailMiddle, Tassel, 0.024f, 0.02f));
    return Melt(rope, Egg(p, Tassel, {0.045f, 0.13f, 0.045f}), 0.03f);
}

float Whole(vec3 p) {
    p = Folded(p);
    float d = Melt(Melt(Barrel(p), Throat(p), 0.1f), Skull(p), 0.05f);
    d = Melt(d, Melt(Shoulder(p), Shank(p, Foreleg), 0.02f), 0.05f);
    d = Melt(d, Melt(Haunch(p), Shank(p, HindLeg), 0.02f), 0.05f);
    return Melt(Melt(Melt(d, Udder(p), 0.04f), WholeTail(p), 0.025f), Ear(p), 0.02f);
}

// Rounded patches that keep off belly and legs, and leave a blaze down the face.
float Patches(vec3 p) {
    constexpr vec4 Spots[] = {{0.2f, 1.2f, 0.05f, 0.36f},   {-0.3f, 1.12f, -0.12f, 0.34f},
                              {0.15f, 1.2f, -0.74f, 0.31f}, {-0.2f, 1.22f, -0.8f, 0.24f},
                              {-0.25f, 1.0f, 0.55f, 0.22f}, {0.38f, 0.86f, -0.26f, 0.15f}};
    float d = Limb(p, {0, 1.26f, 0.86f}, Poll, 0.3f, 0.36f);
    for (const vec4& patch : Spots) d = Melt(d, Ball(p, patch, patch.w), 0.06f);
    d += 0.055f * Noise(vec2(p.z + p.x, p.y - p.x) * 6.f);
    const float blaze = Limb(p, {0, 1.42f, 1.3f}, Muzzle + vec3(0, 0.03f, 0), 0.075f, 0.125f);
    return std::max(d, -blaze);
}

void AddTrimmings(Mesh& mesh) {
    const size_t pair = mesh.Mark();
    mesh.Ball(Eye, {0.117f, 1.29f, 1.335f}, vec3(0.023f), 7);
    mesh.Box(EarTag, {0.26f, 1.29f, 1.185f}, {0.045f, 0.055f, 0.006f}, 0);
    const auto horn = [](vec3 p) {
        constexpr vec3 bend(0.185f, 1.44f, 1.21f);
        return std::min(Limb(p, {0.08f, 1.39f, 1.2f}, bend, 0.03f, 0.02f),
                        Limb(p, bend, {0.195f, 1.53f, 1.26f}, 0.02f, 0.007f));
    };
    Cast(mesh, horn, {{{0, 1.3f, 1.1f}, {0.3f, 1.6f, 1.35f}}, 0.008f, 50}, Horn);
    mesh.Mirror(pair);

    Line3 collar;
    for (const float turn : Steps(0, 2 * Pi, 12))
        collar.push_back({0.142f * std::sin(turn), 1.18f + 0.222f * std::cos(turn), 1.0f - 0.03f * std::cos(turn)});
    mesh.Tube(Strap, collar, 0.02f, 4);
    mesh.Lathe(Brass, {{0, 0}, {-0.01f, 0.035f}, {-0.08f, 0.048f}, {-0.12f, 0.062f}, {-0.12f, 0}}, 8,
               At({0, 0.95f, 1.035f}) * Upright);
}

SkinWeights Between(int joint, int other, float share) {
    const int weight = RoundHalfAway(share * 255);
    return {{joint, other, 0, 0}, {255 - weight, weight, 0, 0}};
}

}  // namespace

Leg LegNumber(int number) {
    const Leg& leg = number < 2 ? Foreleg : HindLeg;
    const vec3 side(number % 2 ? 1 : -1, 1, 1);
    return {leg.top * side, leg.middle * side, leg.hoof * side};
}

Skeleton BuildSkeleton() {
    Skeleton skeleton;
    const auto add = [&](std::string name, int parent, vec3 pivot) {
        const vec3 origin = parent < 0 ? vec3(0) : skeleton.joints[size_t(parent)].bind.position;
        skeleton.joints.push_back({std::move(name), parent, {pivot - origin}, {pivot}});
    };
    add("Trunk", -1, vec3(0));
    add("Neck", Trunk, NeckRoot);
    add("Head", Neck, Poll);
    add("Jaw", Head, JawHinge);
    add("Tail", Trunk, TailRoot);
    add("TailEnd", Tail, TailMiddle);
    for (int number = 0; const char* name : {"LeftFore", "RightFore", "LeftHind", "RightHind"}) {
        add(name, Trunk, LegNumber(number).top);
        add(Concat(name, "Shank"), FirstLeg + 2 * number, LegNumber(number).middle);
        number++;
    }
    return skeleton;
}

Mesh BuildBody(bool isFar) {
    const std::vector<Dye> dyes{
        {Patches, Brown},
        {[](vec3 p) { return Ball(p, Muzzle + vec3(0, -0.02f, 0.05f), 0.112f); }, Pink},
        {[](vec3 p) { return std::max(Udder(Folded(p)) - 0.012f, p.y - 0.72f); }, Pink},
        {[](vec3 p) { return p.y - 0.075f; }, Black},
        {[](vec3 p) { return Ball(Folded(p), Muzzle + vec3(0.05f, 0.018f, 0.056f), 0.02f); }, Black}};
    Mesh mesh;
    Cast(mesh, Whole, {{{-0.46f, -0.04f, -1.12f}, {0.46f, 1.5f, 1.7f}}, 0.012f, isFar ? 420 : 3000}, White, dyes);
    if (!isFar) AddTrimmings(mesh);
    mesh.BakeLight(0.6f);
    return mesh;
}

SkinWeights WeightsAt(vec3 position) {
    const vec3 p = Folded(position);
    if (p.z > 1.08f) {
        const float belowMouth = glm::dot(p - Muzzle, vec3(0, -0.9f, -0.44f));
        return p.z > 1.25f ? Between(Head, Jaw, Smooth(0.01f, 0.05f, belowMouth))
                           : Between(Neck, Head, Smooth(1.04f, 1.17f, p.z));
    }
    if (p.z > 0.66f && p.y > 0.6f && p.x < 0.3f && Throat(p) < Shoulder(p))
        return Between(Trunk, Neck, Smooth(0.66f, 0.98f, p.z));
    if (p.z < -0.92f && WholeTail(p) < std::min(Barrel(p), Haunch(p)))
        return p.y > 1.15f ? Between(Trunk, Tail, Smooth(1.36f, 1.2f, p.y))
                           : Between(Tail, TailEnd, Smooth(1.1f, 0.9f, p.y));

    const bool isFore = p.z > 0;
    const Leg& leg = isFore ? Foreleg : HindLeg;
    const int upper = FirstLeg + 2 * ((isFore ? 0 : 2) + (position.x > 0));
    const float limb = std::min(isFore ? Shoulder(p) : Haunch(p), Shank(p, leg));
    if (p.y < leg.middle.y + 0.07f && limb < Udder(p))
        return Between(upper, upper + 1, Smooth(0.06f, -0.06f, p.y - leg.middle.y));
    const float nearness = Smooth(-0.08f, 0.08f, std::min(Barrel(p), Udder(p)) - limb);
    return Between(Trunk, upper, nearness * Smooth(leg.top.y + 0.2f, leg.top.y - 0.25f, p.y));
}

}  // namespace content::cow
