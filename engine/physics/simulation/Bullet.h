// Between the engine's maths and Bullet's. Nothing outside engine/physics includes this folder.
#pragma once

#include <LinearMath/btTransform.h>

#include "engine/object/Object.h"

namespace engine::simulation {

inline btVector3 ToBullet(Vec3 v) { return {v.x, v.y, v.z}; }
inline btQuaternion ToBullet(Quat q) { return {q.x, q.y, q.z, q.w}; }
inline Vec3 FromBullet(const btVector3& v) { return {v.x(), v.y(), v.z()}; }
inline Quat FromBullet(const btQuaternion& q) { return {q.w(), q.x(), q.y(), q.z()}; }

struct Pose {
    static Pose Of(const Object& object) { return {object.Position(), object.Rotation()}; }
    /// Where a point of `object` lies in an object above it, in metres. Taken from the local poses alone, so that it
    /// is the same to the last bit wherever the two are in the world.
    static Pose Within(const Object& above, const Object& object, Vec3 point = {});

    btTransform Transform() const { return btTransform(ToBullet(rotation), ToBullet(position)); }
    bool operator==(const Pose&) const = default;

    Vec3 position;
    Quat rotation{1, 0, 0, 0};
};

inline Pose Pose::Within(const Object& above, const Object& object, Vec3 point) {
    Pose pose{point};
    for (const Object* step = &object; step != &above; step = step->Parent()) {
        pose.position = step->LocalPosition() + step->LocalRotation() * (step->LocalScale() * pose.position);
        pose.rotation = step->LocalRotation() * pose.rotation;
    }
    for (const Object* step = &above; step; step = step->Parent()) pose.position *= step->LocalScale();
    return pose;
}

/// Unlike a scale that is read from the world matrix, it does not tremble when the object turns.
inline Vec3 SteadyScale(const Object& object) {
    return glm::abs(object.LocalScale()) * (object.Parent() ? SteadyScale(*object.Parent()) : Vec3(1));
}

}  // namespace engine::simulation
