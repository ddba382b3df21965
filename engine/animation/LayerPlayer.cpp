#include "engine/animation/LayerPlayer.h"

namespace engine {
namespace {

using Test = AnimatorStates::Test;

bool Holds(const AnimatorStates::Condition& condition, float value) {
    switch (condition.test) {
        case Test::Greater: return value > condition.value;
        case Test::Less: return value < condition.value;
        case Test::Equal: return value == condition.value;
        case Test::NotEqual: return value != condition.value;
        case Test::IsSet: return value != 0;
        case Test::IsClear: return value == 0;
    }
}

}  // namespace

LayerPlayer::LayerPlayer(const AnimatorStates& states, const AnimatorStates::Layer& layer, const Skeleton& skeleton)
    : layer(layer), weight(layer.weight), states(states), skeleton(skeleton) {
    for (int joint = 0; joint < int(skeleton.joints.size()); ++joint) {
        const auto covers = [&](const std::string& name) { return skeleton.IsOrIsBelow(joint, skeleton.Find(name)); };
        isMasked.push_back(layer.mask.empty() || std::ranges::any_of(layer.mask, covers));
        shown.push_back(skeleton.joints[joint].rest);
    }
    present.pose = before.pose = sample = shown;
    for (const AnimatorStates::State& state : layer.states) weights.reserve(state.motions.size());
}

void LayerPlayer::Enter(int state, float seconds, float phase) {
    if (IsBlending()) {
        BlendFrom(shown, seconds);
    } else {
        before = present;
        blended = 0;
        blendSeconds = seconds;
    }
    present.state = state;
    present.phase = phase;
}

void LayerPlayer::BlendFrom(std::span<const JointPose> still, float seconds) {
    before.state = -1;
    std::ranges::copy(still, before.pose.begin());
    blended = 0;
    blendSeconds = seconds;
}

JointPose LayerPlayer::Advance(float seconds, std::span<float> parameters, std::span<JointPose> local) {
    TakeDueTransition(parameters);
    JointPose motion = Play(present, seconds, parameters, local);
    shown = present.pose;

    blended += std::abs(seconds);
    if (IsBlending()) {
        const float remains = 1 - blended / blendSeconds;
        Blend(motion, before.state < 0 ? motion : Play(before, seconds, parameters, local), remains);
        for (size_t i = 0; i < shown.size(); ++i) Blend(shown[i], before.pose[i], remains);
    }
    for (size_t i = 0; i < shown.size(); ++i)
        if (isMasked[i]) weight < 1 ? Blend(local[i], shown[i], weight) : void(local[i] = shown[i]);
    return motion;
}

void LayerPlayer::TakeDueTransition(std::span<float> parameters) {
    const auto holds = [parameters](const auto& condition) { return Holds(condition, parameters[condition.index]); };
    for (const AnimatorStates::Transition& way : layer.transitions) {
        const bool leadsFromHere = way.fromIndex < 0 ? way.toIndex != present.state : way.fromIndex == present.state;
        if (!leadsFromHere || std::abs(present.phase) < way.afterPhase || !std::ranges::all_of(way.conditions, holds))
            continue;
        for (const AnimatorStates::Condition& condition : way.conditions)
            if (states.parameters[condition.index].isTrigger) parameters[condition.index] = 0;
        return Enter(way.toIndex, way.seconds);
    }
}

// Each motion counts for as much as is left of it on the way to any other. Along one line that is a plain blend.
void LayerPlayer::Weigh(const AnimatorStates::State& state, std::span<const float> parameters) {
    const Vec2 at(state.x < 0 ? 0 : parameters[state.x], state.y < 0 ? 0 : parameters[state.y]);
    weights.clear();
    float sum = 0;
    for (const AnimatorStates::Motion& motion : state.motions) {
        float left = 1;
        for (const AnimatorStates::Motion& other : state.motions) {
            const Vec2 way = other.at - motion.at;
            if (way != Vec2(0)) left = std::min(left, 1 - glm::dot(at - motion.at, way) / glm::dot(way, way));
        }
        sum += weights.emplace_back(std::max(left, 0.0f));
    }
    for (float& share : weights) share /= sum;
}

JointPose LayerPlayer::Play(Playing& playing, float seconds, std::span<const float> parameters,
                            std::span<const JointPose> below) {
    const AnimatorStates::State& state = layer.states[playing.state];
    if (state.motions.empty()) {
        std::ranges::copy(below, playing.pose.begin());
        playing.length = 0;
        return {};
    }
    Weigh(state, parameters);
    // Mixing rates, not lengths, keeps a long idle from slowing the first steps of a walk.
    float rate = 0;
    for (size_t i = 0; i < weights.size(); ++i) rate += weights[i] / state.motions[i].loaded->Length();
    playing.length = 1 / rate;
    const double from = std::exchange(playing.phase, playing.phase + seconds * state.speed * rate);

    JointPose motion;
    float mixed = 0;
    for (size_t i = 0; i < weights.size(); ++i) {
        if (weights[i] == 0) continue;
        const AnimationClip& clip = *state.motions[i].loaded;
        clip.Sample(skeleton, playing.phase, mixed == 0 ? playing.pose : sample);
        const float share = weights[i] / (mixed + weights[i]);
        if (mixed > 0)
            for (size_t joint = 0; joint < sample.size(); ++joint) Blend(playing.pose[joint], sample[joint], share);
        Blend(motion, clip.RootMotion(skeleton, from, playing.phase), share);
        mixed += weights[i];
    }
    return motion;
}

}  // namespace engine
