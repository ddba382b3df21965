#include "engine/animation/IK.h"

#include "engine/object/Object.h"

namespace engine {
namespace {

constexpr Quat NoTurn{1, 0, 0, 0};
constexpr float WidestLook = 100;  // degrees

/// A pose that is being bent, in both its forms.
struct Figure {
    Vec3 At(int joint) const { return inFigure[joint].position; }

    /// `turn` is about the figure's axes.
    void Turn(int joint, Quat turn) {
        const int parent = skeleton.joints[joint].parent;
        const Quat above = parent < 0 ? NoTurn : inFigure[parent].rotation;
        local[joint].rotation = Normalise(glm::conjugate(above) * turn * inFigure[joint].rotation);
        skeleton.ToFigure(local, inFigure, joint);
    }

    void Reach(const Skeleton::Limb& limb, Vec3 goal) {
        const Vec3 root = At(limb.upper);
        const float upper = glm::distance(root, At(limb.lower));
        const float lower = glm::distance(At(limb.lower), At(limb.end));
        const float span = Clamp(glm::distance(root, goal), std::abs(upper - lower) + 1e-4f, upper + lower);
        const Vec3 line = Normalise(At(limb.end) - root);
        const Vec3 direction = goal == root ? line : Normalise(goal - root);

        // The knee keeps to the side that the clip gave it; the skeleton's hint decides for a straight limb.
        const Vec3 side = ProjectOnPlane(At(limb.lower) - root + limb.bend * (0.05f * upper), line);
        const Vec3 bend = Normalise(FromToRotation(line, direction) * side);
        const float along = (span * span + upper * upper - lower * lower) / (2 * span);
        const Vec3 knee = direction * along + bend * std::sqrt(std::max(0.0f, upper * upper - along * along));

        Turn(limb.upper, FromToRotation(line, direction));
        Turn(limb.upper, FromToRotation(At(limb.lower) - root, knee));
        Turn(limb.lower, FromToRotation(At(limb.end) - At(limb.lower), root + direction * span - At(limb.lower)));
    }

    void Orient(const Skeleton::Limb& limb, Quat rotation) {
        const Quat turn = rotation * glm::conjugate(inFigure[limb.end].rotation);
        const Vec3 bone = Normalise(At(limb.end) - At(limb.lower));
        const Quat roll = Normalise(Quat(turn.w, bone * glm::dot(Vec3(turn.x, turn.y, turn.z), bone)));
        if (limb.twist > 0) Turn(limb.lower, Slerp(NoTurn, roll, limb.twist));
        Turn(limb.end, rotation * glm::conjugate(inFigure[limb.end].rotation));
    }

    Vec3 Gaze() const { return inFigure[skeleton.head].rotation * Axis::Forward; }

    void Face(int joint, Vec3 direction, float share) {
        if (joint < 0 || share <= 0) return;
        // By way of upright looks, so that the head never tilts.
        Turn(joint, Slerp(NoTurn, LookRotation(direction) * glm::conjugate(LookRotation(Gaze())), share));
    }

    const Skeleton& skeleton;
    std::span<JointPose> local, inFigure;
};

}  // namespace

void IK::SetPosition(IKGoal goal, Vec3 position, float weight) {
    reaches[int(goal)].position = position;
    reaches[int(goal)].positionWeight = Clamp01(weight);
}

void IK::SetRotation(IKGoal goal, Quat rotation, float weight) {
    reaches[int(goal)].rotation = Normalise(rotation);
    reaches[int(goal)].rotationWeight = Clamp01(weight);
}

void IK::LookAt(Vec3 point, float weight, float body, float head) {
    look = {point, Clamp01(weight), Clamp01(body), Clamp01(head)};
}

void IK::Solve(const Skeleton& skeleton, const Object& object, std::span<JointPose> local,
               std::span<JointPose> inFigure) const {
    Figure figure{skeleton, local, inFigure};
    if (look.weight > 0 && skeleton.head >= 0) {
        const Vec3 wanted = object.PointToLocal(look.point) - figure.At(skeleton.head);
        const Quat ahead = LookRotation(figure.Gaze());
        const Quat allowed = RotateToward(ahead, LookRotation(wanted), WidestLook);
        const Vec3 direction = Slerp(ahead, allowed, look.weight) * Axis::Forward;
        figure.Face(skeleton.chest, direction, look.body);
        const Vec3 headDirection =
            Slerp(LookRotation(figure.Gaze()), LookRotation(direction), look.head) * Axis::Forward;
        figure.Face(skeleton.neck, headDirection, 0.4f);
        figure.Face(skeleton.head, headDirection, 1);
    }
    for (int goal = 0; goal < 4; ++goal) {
        const Reach& reach = reaches[goal];
        const Skeleton::Limb& limb = skeleton.limbs[goal];
        if (limb.end < 0) continue;
        if (reach.positionWeight > 0)
            figure.Reach(limb, Lerp(figure.At(limb.end), object.PointToLocal(reach.position), reach.positionWeight));
        if (reach.rotationWeight > 0)
            figure.Orient(limb, Slerp(inFigure[limb.end].rotation, glm::conjugate(object.Rotation()) * reach.rotation,
                                      reach.rotationWeight));
    }
}

}  // namespace engine
