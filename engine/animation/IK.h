// Inverse kinematics: hands and feet reach for goals, the head turns to a point.
#pragma once

#include "engine/animation/Skeleton.h"

namespace engine {

class Object;

/// The wishes of one pass, in the world. Weights start at 0; a later call replaces an earlier one.
class IK {
public:
    void SetPosition(IKGoal goal, Vec3 position, float weight = 1);
    void SetRotation(IKGoal goal, Quat rotation, float weight = 1);
    /// The chest turns by `body` of the way, neck and head by `head` of what is left.
    void LookAt(Vec3 point, float weight = 1, float body = 0, float head = 1);

private:
    friend class Animator;

    struct Reach {
        Vec3 position;
        Quat rotation;
        float positionWeight = 0, rotationWeight = 0;
    };

    struct Look {
        Vec3 point;
        float weight = 0, body = 0, head = 0;
    };

    void Solve(const Skeleton& skeleton, const Object& object, std::span<JointPose> local,
               std::span<JointPose> inFigure) const;

    Reach reaches[4];
    Look look;
};

/// A component with this second base, on the object of an animator, is asked at each update while it is enabled.
class Poser {
public:
    virtual void Pose(IK& ik) = 0;

protected:
    ~Poser() = default;
};

}  // namespace engine
