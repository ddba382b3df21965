#include "content/people/moves/Posture.h"

#include <algorithm>

namespace content::people {

Quat HandAxes(vec3 fingers, vec3 thumb) {
    const vec3 y = -glm::normalize(fingers), z = glm::normalize(ProjectOnPlane(thumb, y));
    return glm::quat_cast(mat3(glm::cross(y, z), y, z));
}

const Skeleton& AverageSkeleton() {
    static const Skeleton skeleton = BuildSkeleton(Person());
    return skeleton;
}

Posture::Posture() { std::ranges::transform(AverageSkeleton().joints, local.begin(), &Skeleton::Joint::rest); }

JointPose Posture::InFigure(Bone bone, Side side) const {
    JointPose pose;
    for (int joint = JointOf(bone, side); joint >= 0; joint = AverageSkeleton().joints[size_t(joint)].parent)
        pose = local[size_t(joint)] * pose;
    return pose;
}

void Posture::Reach(Side side, Bone upper, vec3 goal, vec3 bend) {
    const size_t first = size_t(JointOf(upper, side));
    const vec3 root = InFigure(upper, side).position;
    const vec3 upperBone = local[first + 1].position, lowerBone = local[first + 2].position;
    const float upperLength = glm::length(upperBone), lowerLength = glm::length(lowerBone);
    const float span = Clamp(glm::distance(root, goal), 0.05f, (upperLength + lowerLength) * 0.9985f);
    const vec3 direction = glm::normalize(goal - root), out = Normalise(ProjectOnPlane(bend, direction));
    const float along = (upperLength * upperLength + span * span - lowerLength * lowerLength) / (2 * span);
    const vec3 middle = direction * along + out * std::sqrt(std::max(0.f, upperLength * upperLength - along * along));

    const vec3 hinge = glm::cross(-direction, upper == UpperArm ? -out : out);
    const auto axesOf = [hinge](vec3 way, vec3 bone) {
        const Quat axes = HandAxes(way, glm::cross(hinge, -way));
        return FromToRotation(axes * bone, way) * axes;
    };
    const Quat upperAxes = axesOf(middle, upperBone), lowerAxes = axesOf(direction * span - middle, lowerBone);
    local[first].rotation = glm::conjugate(InFigure(upper == UpperArm ? Collar : Hips, side).rotation) * upperAxes;
    local[first + 1].rotation = glm::conjugate(upperAxes) * lowerAxes;
}

void Posture::PlaceFoot(Side side, vec3 ankle, Quat axes, vec3 bend) {
    Reach(side, Thigh, ankle, bend);
    Of(side, Foot) = glm::conjugate(InFigure(Shin, side).rotation) * axes;
}

void Posture::PlaceHand(Side side, vec3 wrist, Quat axes, vec3 bend) {
    constexpr float ArmLength = 0.517f;
    // The shoulder helps: up with a high hand, ahead with a far one.
    const vec3 way = glm::conjugate(InFigure(Chest).rotation) * (wrist - InFigure(UpperArm, side).position);
    const vec3 far = OnSide(side, way) / ArmLength;
    const float ahead = 0.28f * Smooth(0.55f, 1.05f, far.z) + 0.25f * Smooth(0.1f, 0.8f, -far.x);
    Of(side, Collar) = OnSide(side, Roll(0.5f * Smooth(-0.25f, 0.9f, far.y)) * Yaw(-ahead)) * Of(side, Collar);
    Reach(side, UpperArm, wrist, bend);

    // Half of the wrist's roll happens in the forearm.
    const Quat turn = glm::conjugate(InFigure(Forearm, side).rotation) * axes;
    const Quat roll = glm::slerp(Yaw(0), glm::normalize(Quat(turn.w, 0, turn.y, 0)), 0.55f);
    Of(side, Forearm) *= roll;
    Of(side, Hand) = glm::conjugate(roll) * turn;
}

void Posture::Hold(Side side, vec3 bar, Quat axes, vec3 bend, float grip) {
    PlaceHand(side, bar - axes * OnSide(side, Fist), axes, bend);
    Grip(side, 0.15f + 0.63f * grip, 0.12f + 0.62f * grip, 0.15f + 0.5f * grip);
}

void Posture::HangArm(Side side, float out, float ahead, float elbow) {
    Of(side, UpperArm) = OnSide(side, Roll(out) * Pitch(-ahead) * Yaw(-0.15f));
    Of(side, Forearm) = Pitch(-elbow);
    Of(side, Hand) = OnSide(side, Pitch(0.06f) * Roll(-0.05f));
    Grip(side, elbow, elbow * 0.7f, 0.3f);
}

void Posture::Grip(Side side, float fingers, float index, float thumb) {
    Of(side, Fingers) = OnSide(side, Roll(-1.45f * fingers));
    Of(side, FingerTips) = OnSide(side, Roll(-1.65f * fingers));
    Of(side, Index) = OnSide(side, Roll(-1.45f * index));
    Of(side, IndexTip) = OnSide(side, Roll(-1.65f * index));
    Of(side, Thumb) = OnSide(side, glm::angleAxis(0.75f * thumb, glm::normalize(vec3(0.55f, 0.5f, -0.7f))));
    Of(side, ThumbTip) = OnSide(side, glm::angleAxis(0.6f * thumb, glm::normalize(vec3(0.9f, 0, -0.5f))));
}

void Posture::LookAt(vec3 point, float neckShare, float headShare) {
    for (const auto& [bone, share] : {std::pair(Neck, neckShare), std::pair(Head, headShare)}) {
        const vec3 eyes = InFigure(Head).position + vec3(0, 0.08f, 0);
        const vec3 way = glm::conjugate(InFigure(bone).rotation) * (point - eyes);
        const float across = Clamp(std::atan2(way.x, way.z), -1.2f, 1.2f);
        const float up = Clamp(std::atan2(way.y, std::hypot(way.x, way.z)), -0.7f, 0.7f);
        (*this)[bone] *= Yaw(across * share) * Pitch(-up * share);
    }
}

void Posture::BlendArm(Side side, const Posture& other, float share) {
    for (int joint = JointOf(Collar, side); joint <= JointOf(ThumbTip, side); joint++)
        Blend(local[size_t(joint)], other.local[size_t(joint)], share);
}

}  // namespace content::people
