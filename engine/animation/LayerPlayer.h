// Plays one layer of an animator: its state, and the blend out of the one before.
#pragma once

#include "engine/animation/AnimatorStates.h"

namespace engine {

class LayerPlayer {
public:
    LayerPlayer(const AnimatorStates& states, const AnimatorStates::Layer& layer, const Skeleton& skeleton);

    void Enter(int state, float blendSeconds, float phase = 0);
    /// Blends out of a pose that stands still.
    void BlendFrom(std::span<const JointPose> still, float seconds);
    /// Takes a transition if one is due, plays on, lays the layer over `local`, and gives the root motion.
    JointPose Advance(float seconds, std::span<float> parameters, std::span<JointPose> local);

    const AnimatorStates::State& State() const { return layer.states[present.state]; }
    double Phase() const { return present.phase; }
    /// In seconds, with the motions mixed as they were last.
    float Length() const { return present.length; }
    bool IsBlending() const { return blended < blendSeconds; }

    const AnimatorStates::Layer& layer;
    float weight;

private:
    struct Playing {
        int state = 0;  // -1: a pose that stands still
        double phase = 0;
        float length = 0;
        std::vector<JointPose> pose;
    };

    void TakeDueTransition(std::span<float> parameters);
    void Weigh(const AnimatorStates::State& state, std::span<const float> parameters);
    JointPose Play(Playing& playing, float seconds, std::span<const float> parameters,
                   std::span<const JointPose> below);

    const AnimatorStates& states;
    const Skeleton& skeleton;
    std::vector<bool> isMasked;
    Playing present, before;
    float blended = 0, blendSeconds = 0;
    std::vector<JointPose> shown, sample;
    std::vector<float> weights;
};

}  // namespace engine
