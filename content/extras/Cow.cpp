// The animal of the pens. It has no skin: each limb is an object that the joint of its name carries.
#include "content/kit/Kit.h"
#include "content/kit/ModelAssets.h"
#include "engine/animation/AnimatorStates.h"

namespace content {
namespace {

constexpr const char* Key = "Animals/Cow";
const Look Hide{Hex(0xE4DFD2)}, Brown{Hex(0x5A3622)}, Pink{Hex(0xD9A092)}, Hoof{Hex(0x24201C)};

enum Joint { Trunk, Head, Tail, LeftFore, RightFore, LeftHind, RightHind };

struct Limb {
    const char* name;
    vec3 pivot;
    float step = 0;  // when it swings ahead, in strides
};
constexpr Limb Limbs[] = {{"Trunk", {0, 0, 0}},
                          {"Head", {0, 1.12f, 0.68f}},
                          {"Tail", {0, 1.36f, -0.93f}},
                          {"LeftFore", {-0.22f, 0.95f, 0.55f}, 0.25f},
                          {"RightFore", {0.22f, 0.95f, 0.55f}, 0.75f},
                          {"LeftHind", {-0.22f, 0.95f, -0.65f}, 0},
                          {"RightHind", {0.22f, 0.95f, -0.65f}, 0.5f}};

Mesh BuildTrunk() {
    Mesh trunk;
    trunk.Lathe(Hide,
                {{0.88f, 0},
                 {0.8f, 0.26f},
                 {0.55f, 0.37f},
                 {0.2f, 0.41f},
                 {-0.2f, 0.42f},
                 {-0.55f, 0.39f},
                 {-0.85f, 0.32f},
                 {-0.97f, 0}},
                16, At({0, 1.06f, 0}) * Scaled({0.9f, 1, 1}) * Forward);
    for (MeshPoint& point : trunk.vertices)
        if (Noise(vec2(point.position.z, point.position.y + point.position.x) * 2.6f) > 0) point.color = Brown.color;
    trunk.Ball(Pink, {0, 0.66f, -0.42f}, {0.16f, 0.14f, 0.18f}, 8);
    return trunk;
}

Mesh BuildHead() {
    Mesh head;
    head.Tube(Brown, {{0, -0.02f, -0.08f}, {0, 0.1f, 0.45f}}, 0.19f, 10);
    head.Ball(Brown, {0, 0.12f, 0.58f}, {0.16f, 0.19f, 0.26f}, 10);
    head.Ball(Hide, {0, 0.09f, 0.7f}, {0.1f, 0.16f, 0.2f}, 8);
    head.Ball(Pink, {0, -0.01f, 0.84f}, {0.11f, 0.09f, 0.09f}, 8);
    const size_t pair = head.Mark();
    head.Ball(Brown, {0.22f, 0.2f, 0.47f}, {0.1f, 0.05f, 0.025f}, 6);
    head.Ball(Hoof, {0.135f, 0.18f, 0.66f}, vec3(0.022f), 6);
    head.Tube(Hide, {{0.08f, 0.27f, 0.52f}, {0.17f, 0.33f, 0.53f}, {0.18f, 0.41f, 0.56f}}, 0.018f, 5);
    head.Mirror(pair);
    return head;
}

Mesh BuildLimb(Joint joint) {
    if (joint == Trunk) return BuildTrunk();
    if (joint == Head) return BuildHead();
    Mesh limb;
    if (joint == Tail) {
        limb.Tube(Hide, {{0, 0, 0.08f}, {0, -0.08f, -0.06f}, {0, -0.7f, -0.08f}}, 0.022f, 5);
        limb.Ball(Brown, {0, -0.76f, -0.08f}, {0.045f, 0.12f, 0.045f}, 6);
        return limb;
    }
    limb.Lathe(Hide, {{0.2f, 0}, {0, 0.15f}, {-0.35f, 0.08f}, {-0.5f, 0.07f}, {-0.6f, 0.05f}, {-0.87f, 0.055f}}, 8,
               Upright);
    limb.Lathe(Hoof, {{-0.87f, 0.06f}, {-0.95f, 0.075f}}, 8, Upright);
    return limb;
}

float Wave(float turns) { return std::sin(turns * 2 * Pi); }

// Each is given how far it has played, from 0 to 1.
void Gaze(float played, std::span<JointPose> joints) {
    joints[Head].rotation = Euler(3 * Wave(played * 4), 24 * Wave(played), 0);
    joints[Tail].rotation = Euler(6, 0, 20 * Wave(played * 3));
}

void Graze(float played, std::span<JointPose> joints) {
    joints[Trunk].rotation = Euler(3, 0, 0);
    joints[Head].position.y -= 0.14f;
    joints[Head].rotation = Euler(66 + 3 * Wave(played * 7), 9 * Wave(played), 0);
    joints[Tail].rotation = Euler(6, 0, 14 * Wave(played * 2));
    for (Joint leg : {LeftFore, RightFore}) joints[leg].position.y += 0.03f;
}

void Walk(float played, std::span<JointPose> joints) {
    joints[Trunk].rotation = Euler(0, 0, 1.5f * Wave(played));
    joints[Head].rotation = Euler(12 + 5 * Wave(played * 2), 0, 0);
    joints[Tail].rotation = Euler(10, 0, 10 * Wave(played));
    for (Joint leg : {LeftFore, RightFore, LeftHind, RightHind}) {
        const float own = played - Limbs[leg].step;
        joints[leg].rotation = Euler(-22 * Wave(own), 0, 0);
        joints[leg].position.y += 0.07f * std::max(0.f, Wave(own + 0.25f));
    }
}

void BakeMoves(Baking& baking, const Skeleton& skeleton) {
    using enum AnimatorStates::Test;
    struct Move {
        const char* name;
        float seconds;
        void (*perform)(float, std::span<JointPose>);
        std::vector<AnimatorStates::Condition> when;
    };
    const Move moves[] = {{"gaze", 8, Gaze, {{"walking", IsClear}, {"idleId", Equal, 0}}},
                          {"graze", 8, Graze, {{"walking", IsClear}, {"idleId", Equal, 1}}},
                          {"walk", 1.1f, Walk, {{"walking", IsSet}}}};
    AnimatorStates states{.parameters = {{"idleId"}, {"walking"}}};
    AnimatorStates::Layer& layer = states.layers.emplace_back();
    for (const Move& move : moves) {
        const std::string clip = Concat(Key, '/', move.name);
        baking.Add(clip,
                   AnimationClip::Record(skeleton, move.seconds, true, [&](float at, std::span<JointPose> joints) {
                       move.perform(at / move.seconds, joints);
                       return JointPose();
                   }));
        layer.states.push_back({move.name, {{clip}}});
        layer.transitions.push_back({.to = move.name, .conditions = move.when, .seconds = 0.7f});
    }
    baking.Add(Key, states);
}

void BakeCow(Baking& baking) {
    Skeleton skeleton;
    Model cow{.name = Key, .material = "world/buildings"};
    for (const Limb& limb : Limbs) {
        const auto joint = Joint(&limb - Limbs);
        skeleton.joints.push_back({limb.name, joint == Trunk ? -1 : Trunk, {limb.pivot}, {limb.pivot}});
        cow.Add(limb.name, limb.pivot).mesh.Add(BuildLimb(joint), At(limb.pivot));
    }
    BakeLightTogether(cow.ActiveMeshes(), 0.6f);
    baking.Add(Key, skeleton);
    BakeMoves(baking, skeleton);
    TemplateObject root = Describe(baking, Key, cow);
    root.Add("Animator").SetKey<Skeleton>("skeleton", Key).SetKey<AnimatorStates>("states", Key);
    baking.Add(Key, Template(root));
}

RECIPE({.pack = "animals", .sources = WithKitSources({"content/extras/Cow.cpp", "engine/animation"}), .bake = BakeCow});

}  // namespace
}  // namespace content
