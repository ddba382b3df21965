// The animal of the pens: a pied cow of clay, one skinned mesh that stands on y = 0 and looks along z.
#pragma once

#include "content/kit/Mesh.h"
#include "engine/animation/Skeleton.h"

namespace content::cow {

// Each leg is two joints, the upper one first.
enum Joint { Trunk, Neck, Head, Jaw, Tail, TailEnd, FirstLeg, JointCount = FirstLeg + 8 };

// Of the right side.
struct Leg {
    vec3 top, middle, hoof;
};
inline constexpr Leg Foreleg{{0.19f, 1.02f, 0.52f}, {0.185f, 0.42f, 0.535f}, {0.18f, 0, 0.52f}};
inline constexpr Leg HindLeg{{0.20f, 1.12f, -0.62f}, {0.19f, 0.53f, -0.83f}, {0.195f, 0, -0.74f}};

// 0 to 3: left fore, right fore, left hind, right hind.
Leg LegNumber(int number);

Skeleton BuildSkeleton();
Mesh BuildBody(bool isFar);
SkinWeights WeightsAt(vec3 position);

// Each is given how far it has played, from 0 to 1, and joints at rest.
void Gaze(float played, std::span<JointPose> joints);
void Graze(float played, std::span<JointPose> joints);
void Walk(float played, std::span<JointPose> joints);

inline constexpr float Stride = 1.3f;     // metres
inline constexpr float WalkingSpeed = 2;  // m/s while the animator plays at speed 1

}  // namespace content::cow
