// The skeleton that all people share, and how a figure hangs on it.
#pragma once

#include "content/people/figure/Form.h"
#include "engine/animation/Skeleton.h"

namespace content::people {

// At rest, standing with the arms hanging, the axes of every joint are the world's.
enum Bone {
    Hips,
    Spine,
    Chest,
    Neck,
    Head,
    Lids,  // both upper ones, which turn about the line through the eyeballs
    // These are there for each side.
    Collar,
    UpperArm,
    Forearm,
    Hand,
    Index,
    IndexTip,
    Fingers,
    FingerTips,
    Thumb,
    ThumbTip,
    Thigh,
    Shin,
    Foot,
    Toes,
};

inline constexpr int BonesOfSide = Toes - Lids;
inline constexpr int JointCount = Toes + 1 + BonesOfSide;

enum Side { Left, Right };
inline constexpr Side BothSides[] = {Right, Left};

constexpr int JointOf(Bone bone, Side side) { return bone + (side == Left && bone > Lids ? BonesOfSide : 0); }
// The sign of x.
constexpr float SignOf(Side side) { return side == Right ? 1 : -1; }
// `p` is given for the right side.
inline vec3 OnSide(Side side, vec3 p) { return {SignOf(side) * p.x, p.y, p.z}; }

Skeleton BuildSkeleton(const Person& person);

// They depend on the place alone, so that skin, shirt and jacket always move together and nothing pokes through.
SkinWeights WeightsAt(const Form& form, vec3 position);
// Only an upper lid needs more: it lies too close to its eye to be told from it by its place.
SkinWeights LidWeights(float share);

using JointPoses = std::array<JointPose, JointCount>;

// Where the joints of this skeleton are in the figure, in a pose that was planned for the average one.
JointPoses JointsOf(const Skeleton& skeleton, JointPoses planned);
// What the renderer does to a skinned mesh, for pictures.
Mesh Posed(Mesh figure, const Person& person, const JointPoses& planned);

}  // namespace content::people
