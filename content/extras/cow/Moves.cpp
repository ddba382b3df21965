// How the cow stands and walks. Its hooves are placed first, and the legs reach for them.
#include "content/extras/cow/Cow.h"
#include "content/kit/Numbers.h"

namespace content::cow {
namespace {

float Wave(float turns) { return std::sin(turns * 2 * Pi); }

/// Degrees about x by which a bone that hangs straight down would have to turn.
float Swing(vec3 bone) { return Degrees(std::atan2(-bone.z, -bone.y)); }

/// After the trunk has been posed. The top of a leg slides under the hide, as a shoulder blade does.
void PutHoof(int number, vec3 fromRest, std::span<JointPose> joints) {
    const Leg leg = LegNumber(number);
    const vec3 hoof = (joints[Trunk].Inverse() * JointPose{leg.hoof + fromRest}).position;
    const float thigh = glm::distance(leg.top, leg.middle), shank = glm::distance(leg.middle, leg.hoof);
    const vec3 slid = hoof + leg.top - leg.hoof - vec3(0, fromRest.y, 0.75f * fromRest.z);
    const float span = std::min(glm::distance(slid, hoof), 0.9999f * (thigh + shank));
    const vec3 down = Normalise(hoof - slid), top = hoof - down * span;

    // A foreleg bends ahead and a hind leg back.
    const float opening = std::acos((thigh * thigh + span * span - shank * shank) / (2 * thigh * span));
    const vec3 middle = top + Euler(Degrees(number < 2 ? -opening : opening), 0, 0) * down * thigh;
    const float upper = Swing(middle - top) - Swing(leg.middle - leg.top);
    const float lower = Swing(hoof - middle) - Swing(leg.hoof - leg.middle);
    joints[FirstLeg + 2 * number] = {top, Euler(upper, 0, 0)};
    joints[FirstLeg + 2 * number + 1].rotation = Euler(lower - upper, 0, 0);
}

void Stand(std::span<JointPose> joints, float forelegsApart) {
    const float ahead[] = {forelegsApart, -forelegsApart, -0.07f, 0.09f};
    for (int number = 0; number < 4; ++number) PutHoof(number, {0, 0, ahead[number]}, joints);
}

void Swish(float turns, float degrees, std::span<JointPose> joints) {
    joints[Tail].rotation = Euler(3, 0, degrees * Wave(turns));
    joints[TailEnd].rotation = Euler(0, 0, 1.5f * degrees * Wave(turns - 0.2f));
}

void Chew(float turns, std::span<JointPose> joints) {
    joints[Jaw].rotation = Euler(1.5f + 1.5f * Wave(turns), 2.5f * Wave(turns + 0.25f), 0);
}

}  // namespace

void Gaze(float played, std::span<JointPose> joints) {
    const float aside = Clamp(1.6f * Wave(played), -1, 1) * 0.6f + 0.4f * Wave(played);  // it lingers at both ends
    joints[Trunk].position.y = -0.003f + 0.003f * Wave(played * 3);
    joints[Neck].rotation = Euler(-4 + 2 * Wave(played * 2), 15 * aside, 0);
    joints[Head].rotation = Euler(-3 * Wave(played * 2 + 0.1f), 16 * aside, 0);
    Chew(played * 14, joints);
    Swish(played * 5, 9 + 7 * Wave(played), joints);
    Stand(joints, 0.03f);
}

void Graze(float played, std::span<JointPose> joints) {
    const float tug = std::max(0.f, Wave(played * 8));
    joints[Trunk] = {{0, -0.035f, 0}, Euler(2.5f, 0, 0)};
    joints[Neck].position += vec3(0, -0.1f, 0.04f);
    joints[Neck].rotation = Euler(66, 8 * Wave(played), 0);
    joints[Head].rotation = Euler(-31 - 6 * tug * tug, 0, 5 * Wave(played * 2));
    Chew(played * 16, joints);
    Swish(played * 4, 8 + 6 * Wave(played), joints);
    Stand(joints, 0.2f);
}

void Walk(float played, std::span<JointPose> joints) {
    constexpr float OnGround = 0.62f, Lift = 0.1f;        // share of a stride, metres
    constexpr float LandsAt[] = {0.25f, 0.75f, 0, 0.5f};  // each hind hoof drives on the fore hoof of its side
    joints[Trunk].position.y = -0.02f + 0.012f * Wave(played * 2);
    joints[Neck].rotation = Euler(12 + 4 * Wave(played * 2 + 0.3f), 3 * Wave(played), 0);
    joints[Head].rotation = Euler(-6 - 3 * Wave(played * 2 + 0.15f), 0, 0);
    Swish(played, 7, joints);
    for (int number = 0; number < 4; ++number) {
        const float own = Repeat(played - LandsAt[number], 1), swung = InverseLerp(OnGround, 1, own);
        const float ahead = Stride * (OnGround / 2 - own + Smooth(0, 1, swung));
        PutHoof(number, {0, Lift * std::sin(swung * Pi), ahead}, joints);
    }
}

}  // namespace content::cow
