#include "bench/support/Ratio.h"
#include "engine/animation/Animator.h"
#include "engine/assets/Assets.h"

namespace engine {
namespace {

constexpr int Characters = 16;

/// A spine of five joints and four limbs of seven.
Skeleton Person() {
    Skeleton skeleton{.chest = 2, .neck = 3, .head = 4};
    for (int i = 0; i < 5; ++i) skeleton.joints.push_back({Concat("Spine", i), i - 1, {{0, 0.3f, 0}}});
    for (Skeleton::Limb& limb : skeleton.limbs) {
        const int first = int(skeleton.joints.size());
        limb = {first, first + 1, first + 2};
        for (int i = 0; i < 7; ++i)
            skeleton.joints.push_back({Concat("Limb", first + i), i == 0 ? 2 : first + i - 1, {{0, -0.3f, 0}}});
    }
    return skeleton;
}

AnimationClip Sway() {
    return AnimationClip::Record(Person(), 1, true, [](float seconds, std::span<JointPose> local) {
        for (JointPose& joint : local) joint.rotation = Euler(10 * std::sin(2 * Pi * seconds), 0, 0);
        return JointPose();
    });
}

struct Reacher : Component, Poser {
    void Pose(IK& ik) override {
        for (const IKGoal hand : {IKGoal::LeftHand, IKGoal::RightHand}) {
            ik.SetPosition(hand, {0, 0.8f, 0.4f});
            ik.SetRotation(hand, Euler(0, 0, 90));
        }
        ik.LookAt({1, 1, 5});
    }
};

void AnimatorsWithIK(benchmark::State& state) {
    Engine engine;
    Assets& assets = Service<Assets>();
    assets.AddBaked("person", Person());
    assets.AddBaked("sway", Sway());
    assets.AddBaked("states", AnimatorStates{{}, {{{{"Sway", {{"sway"}}}}}}});
    for (int i = 0; i < Characters; ++i) {
        Animator& animator = Object::Create("person").Add<Reacher>().Owner().Add<Animator>();
        animator.skeleton = assets.LoadNow<Skeleton>("person");
        animator.states = assets.LoadNow<AnimatorStates>("states");
    }
    for (auto _ : state) engine.RunFrame(Time::PhysicsStep);
}

void SamplingAlone(benchmark::State& state) {
    const Skeleton skeleton = Person();
    const AnimationClip clip = Sway();
    std::vector<JointPose> pose(skeleton.joints.size());
    for (double phase = 0; auto _ : state)
        for (int i = 0; i < Characters; ++i) clip.Sample(skeleton, phase += 0.013, pose);
}

BENCHMARK(AnimatorsWithIK);
BENCHMARK(SamplingAlone);
RATIO(AnimatorsWithIK, SamplingAlone);

}  // namespace
}  // namespace engine
