// Questions to the physical world, and the one way to move a whole rig.
//
// engine/physics lets objects have weight and touch each other, in steps of 0.02 s:
//
//   Collider                     a shape, solid or a trigger. It belongs to the nearest Body above it, or stands alone
//   CollisionMesh, HeightField   baked ground and walls for colliders
//   Body, Joint                  what is simulated, and what holds two of them together
//   Wheel, WalkingBody           the two ways to get about; a StandingBody is in the way of the latter only
//   Layers                       which layers have names, and which of them meet
//
// A step runs: the components' Physics, wheels, the simulation, then news of contacts and triggers.
//
// There is no second pose to look after. Setting an object's pose is a jump for every body and collider in and below
// it: speeds are kept, and joints among them feel nothing. The simulated motion of a body, though, does not carry the
// dynamic bodies below it. Between steps an interpolated body's object shows a blend; inside Physics it is exact.
#pragma once

#include <limits>
#include <optional>
#include <vector>

#include "engine/physics/Collider.h"
#include "engine/physics/Layers.h"

namespace engine {

inline constexpr float Gravity = 9.81f;  // m/s², downwards
inline constexpr float Endless = std::numeric_limits<float>::infinity();

enum class Triggers { Skip, Hit };

/// Its pointers are for use at once.
struct RayHit {
    Vec3 point;
    Vec3 normal;
    float distance = 0;
    Collider* collider = nullptr;

    Object& HitObject() const { return collider->Owner(); }
};

/// The nearest hit. A ray does not hit the convex shape in which it begins.
std::optional<RayHit> Raycast(Vec3 origin, Vec3 direction, float length = Endless, LayerMask layers = AllLayers,
                              Triggers triggers = Triggers::Skip);
/// One hit for each collider, the nearest first.
std::vector<RayHit> RaycastAll(Vec3 origin, Vec3 direction, float length = Endless, LayerMask layers = AllLayers,
                               Triggers triggers = Triggers::Skip);
/// The same for a ball. What it touches at the start counts, with distance 0.
std::vector<RayHit> SphereCastAll(Vec3 origin, float radius, Vec3 direction, float length, LayerMask layers = AllLayers,
                                  Triggers triggers = Triggers::Skip);

/// Moves an object, all below it, and every body that hangs on one of theirs by joints.
void Shift(Object& root, Vec3 offset);

}  // namespace engine
