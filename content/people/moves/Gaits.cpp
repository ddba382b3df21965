// Walking and running.
#include <glm/gtx/spline.hpp>

#include "content/people/moves/Moves.h"

namespace content::people {
namespace {

constexpr float ToesOut = 0.1f;

float Beat(float phase) { return std::cos(2 * Pi * phase); }
bool Flies(const Gait& gait) { return gait.stance < 0.5f; }

// Of the right foot, as are all below. It rolls over heel and ball, and the touching point stays where it is.
vec3 RolledAnkle(vec3 flat, float toesUp) {
    const vec3 pivot = toesUp > 0 ? vec3(0, -AnkleHeight, -0.055f) : vec3(0, -0.080f, 0.135f);
    return flat + Yaw(ToesOut) * (pivot - Pitch(-toesUp) * pivot);
}

Foothold OnGround(const Gait& gait, float phase) {
    const float share = phase / gait.stance;
    const float landing = (Flies(gait) ? 0.06f : 0.36f) * Smooth(0.2f, 0, share);
    const float toesUp = gait.roll * (landing - std::pow(Smooth(0.48f, 1.06f, share), 1.35f));
    const float landsAt = gait.stride * gait.stance * (Flies(gait) ? 0.42f : 0.5f) + 0.012f;
    const vec3 flat(Flies(gait) ? 0.047f : 0.078f, AnkleHeight, landsAt - gait.stride * phase);
    return {.ankle = RolledAnkle(flat, toesUp), .toesUp = toesUp};
}

// It leaves and lands with the speed of the ground.
Foothold InAir(const Gait& gait, float phase) {
    constexpr float Instant = 0.002f;
    const float flight = 1 - gait.stance, share = (phase - gait.stance) / flight, arc = std::sin(Pi * share);
    const Foothold from = OnGround(gait, gait.stance), to = OnGround(gait, 0);
    const vec3 leaving = (from.ankle - OnGround(gait, gait.stance - Instant).ankle) * (flight / Instant);
    const vec3 landing = (OnGround(gait, Instant).ankle - to.ankle) * (flight / Instant);
    const float toesUp = mix(from.toesUp, to.toesUp, Smooth(0.05f, 0.85f, share)) + 0.1f * arc;
    const float kick = std::pow(std::abs(std::sin(Pi * std::pow(share, 0.8f))), 1.4f);

    vec3 ankle = glm::hermite(from.ankle, leaving, to.ankle, landing, share);
    ankle.y += Flies(gait) ? 0.2f * kick : 0.03f * arc;
    ankle.y = std::max(ankle.y, RolledAnkle({0, AnkleHeight, 0}, toesUp).y + 0.014f * arc);
    return {.ankle = ankle, .toesUp = toesUp};
}

// The hips rise over the standing leg and turn with the forward one; the chest turns against them.
void CarryBody(Posture& pose, const Gait& gait, float phase) {
    const float overFoot = phase - gait.stance / 2, sway = gait.sway * Beat(overFoot);
    const float bounce = gait.bounce * Beat(2 * overFoot), reach = std::min(1.f, gait.stride / Walking.stride);
    const float height = Flies(gait) ? -0.05f - 0.03f * bounce : 0.016f * bounce - 0.026f * reach;
    pose.HipsPlace() += vec3(0.022f * sway, height, 0.01f * Beat(2 * phase - 0.25f));
    pose[Hips] =
        Pitch(gait.lean) * Yaw(-0.13f * reach * Beat(phase)) * Roll(0.055f * gait.sway * Beat(overFoot + 0.03f));
    pose[Spine] = Yaw(0.12f * reach * Beat(phase - 0.02f)) * Roll(-0.04f * sway);
    pose[Chest] = Pitch(0.4f * gait.lean - 0.012f * Beat(2 * phase)) * Yaw(0.13f * gait.arms * Beat(phase - 0.04f)) *
                  Roll(-0.03f * sway);
    pose[Neck] = Yaw(-0.06f * gait.arms * Beat(phase - 0.05f)) * Pitch(-0.7f * gait.lean);
    pose[Head] = Yaw(-0.05f * gait.arms * Beat(phase - 0.06f)) *
                 Pitch(0.016f * Beat(2 * phase - 0.15f) - 0.6f * gait.lean) * Roll(0.012f * sway);
}

// Against the leg of its side; elbow and hand follow late.
void SwingArm(Posture& pose, Side side, const Gait& gait, float phase) {
    const float running = Flies(gait) ? 1 : 0;
    const float swing = gait.arms * Beat(phase), late = Beat(phase - 0.07f), later = Beat(phase - 0.13f);
    pose.Of(side, Collar) = OnSide(side, Yaw(0.06f * swing));
    pose.HangArm(side, 0.16f + 0.05f * running, -0.4f * swing - 0.05f - 0.1f * running,
                 gait.elbow + 0.13f * gait.arms * (1 - late));
    pose.Of(side, Hand) = OnSide(side, Pitch(-0.1f * later) * Roll(-0.06f - 0.05f * later));
    pose.Grip(side, 0.26f + 0.05f * later + 0.36f * running, 0.17f + 0.38f * running, 0.25f + 0.3f * running);
}

}  // namespace

Posture Walk(const Gait& gait, float phase) {
    Posture pose;
    CarryBody(pose, gait, phase);
    for (Side side : BothSides) {
        const float own = glm::fract(phase + (side == Left ? 0.5f : 0));
        const Foothold foot = own < gait.stance ? OnGround(gait, own) : InAir(gait, own);
        pose.PlaceFoot(side, OnSide(side, foot.ankle), OnSide(side, Yaw(ToesOut) * Pitch(-foot.toesUp)),
                       OnSide(side, vec3(ToesOut, 0, 1)));
        pose.Of(side, Toes) = Pitch(std::min(0.f, foot.toesUp) * 0.85f);
        SwingArm(pose, side, gait, own);
    }
    return pose;
}

}  // namespace content::people
