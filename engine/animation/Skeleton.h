// The joints of a figure, and what inverse kinematics must know of them.
#pragma once

#include <array>
#include <span>

#include "engine/assets/Bytes.h"
#include "engine/object/Maths.h"

namespace engine {

/// A place and a turn: of a joint in its parent, or in the figure.
struct JointPose {
    /// `child` counts from this one.
    JointPose operator*(const JointPose& child) const {
        return {position + rotation * child.position, rotation * child.rotation};
    }
    JointPose Inverse() const { return {glm::conjugate(rotation) * -position, glm::conjugate(rotation)}; }

    Vec3 position{0};
    Quat rotation{1, 0, 0, 0};
};

/// Moves `pose` towards `other`, the short way round.
void Blend(JointPose& pose, const JointPose& other, float share);

enum class IKGoal { LeftFoot, RightFoot, LeftHand, RightHand };

struct Skeleton {
    static constexpr std::string_view assetType = "skeleton";

    struct Joint {
        std::string name;
        int parent = -1;  // stands earlier in the list
        JointPose rest;   // in its parent
        JointPose bind;   // in the figure, as the mesh was modelled
    };

    /// Three joints, each the child of the one before; -1 where the figure has no such limb.
    struct Limb {
        int upper = -1, lower = -1, end = -1;
        Vec3 bend = Axis::Forward;  // in the figure: where knee or elbow points when the limb is straight
        float twist = 0;            // the share of the end's roll that the lower bone takes
    };

    /// -1 if there is none.
    int Find(std::string_view name) const;
    bool IsOrIsBelow(int joint, int ancestor) const;
    /// From poses in the parents to poses in the figure, for the joints from `first` on.
    void ToFigure(std::span<const JointPose> local, std::span<JointPose> inFigure, size_t first = 0) const;

    void Encode(ByteWriter& writer) const;
    static Skeleton Decode(ByteReader& reader);

    std::vector<Joint> joints;
    std::array<Limb, 4> limbs;             // by IKGoal
    int chest = -1, neck = -1, head = -1;  // at rest, the face looks along z
    float size = 1;                        // clips are made for size 1: their strides and shifts are scaled
};

}  // namespace engine
