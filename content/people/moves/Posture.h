// A pose while it is being planned. In this folder angles are radians, and all is planned for the average figure.
#pragma once

#include "content/people/figure/Rig.h"

namespace content::people {

inline Quat Pitch(float angle) { return glm::angleAxis(angle, Axis::Right); }   // a back bends ahead, a knee bends
inline Quat Yaw(float angle) { return glm::angleAxis(angle, Axis::Up); }        // to the right
inline Quat Roll(float angle) { return glm::angleAxis(angle, Axis::Forward); }  // the right side rises
// `turn` is given for the right side.
inline Quat OnSide(Side side, Quat turn) { return {turn.w, turn.x, SignOf(side) * turn.y, SignOf(side) * turn.z}; }

// A hand whose fingers and thumb point these ways.
Quat HandAxes(vec3 fingers, vec3 thumb);
// From the right wrist to the middle of a bar that the hand holds, in the hand's axes.
inline constexpr vec3 Fist{-0.030f, -0.088f, 0};
inline constexpr float AnkleHeight = Form::ankle.y;

const Skeleton& AverageSkeleton();

class Posture {
public:
    Posture();

    Quat& operator[](Bone bone) { return local[bone].rotation; }
    Quat& Of(Side side, Bone bone) { return local[size_t(JointOf(bone, side))].rotation; }
    vec3& HipsPlace() { return local[Hips].position; }
    JointPose InFigure(Bone bone, Side side = Right) const;

    // A goal out of range stretches the limb towards it. `bend` is where knee or elbow points.
    void PlaceFoot(Side side, vec3 ankle, Quat axes, vec3 bend);
    void PlaceHand(Side side, vec3 wrist, Quat axes, vec3 bend);
    void Hold(Side side, vec3 bar, Quat axes, vec3 bend, float grip = 1);
    void HangArm(Side side, float out, float ahead, float elbow);
    // 0 is open, 1 a fist.
    void Grip(Side side, float fingers, float index, float thumb);
    void LookAt(vec3 point, float neckShare = 0.35f, float headShare = 0.85f);
    void BlendArm(Side side, const Posture& other, float share);

    JointPoses local;

private:
    void Reach(Side side, Bone upper, vec3 goal, vec3 bend);
};

}  // namespace content::people
