// A collider for as long as it is switched on, and a step longer, so that its partners can hear it leave.
#pragma once

#include <BulletCollision/BroadphaseCollision/btDbvt.h>
#include <BulletCollision/CollisionDispatch/btCollisionObject.h>

#include "engine/object/Recycled.h"
#include "engine/physics/simulation/Geometry.h"

namespace engine::simulation {

class Rigid;
class ShapeTree;
class World;

class Shape : public Recycled {
public:
    Shape(World& world, Collider& collider);

    /// Notes that it has to look at its collider again before the next question or step.
    void MarkMoved();
    void MarkReshaped();
    void Renew();
    void FollowRigid();
    void Retire();

    bool IsRetired() const { return !collider; }
    bool IsTrigger() const { return isTrigger; }
    int Layer() const { return collider ? collider->Owner().Layer() : lastLayer; }
    float Volume() const;
    OtherCollider AsOther() const;
    bool Overlaps(const Shape& other) const;

    const uint32_t id;
    Collider* collider;      // null once retired
    Rigid* rigid = nullptr;  // of the body that it is part of
    Geometry geometry;
    Pose inRigid;
    btTransform pose;
    btDbvtVolume bounds;
    bool stopsBodies = false;

private:
    void Place(const btTransform& newPose);
    void LeaveEverything();

    World& world;
    ShapeTree* tree = nullptr;
    btDbvtNode* leaf = nullptr;
    std::unique_ptr<btCollisionObject> obstacle;  // what bodies run into, unless it is part of one
    Vec3 scale;
    int64_t placedInStep = -1;
    bool isTrigger = false;
    bool waitsForRenewal = false;
    bool needsGeometry = true;
    bool moves = false;

    std::string lastName, lastTag;
    int lastLayer = 0;
};

/// Finds shapes by their bounds.
class ShapeTree {
public:
    template <class Visit>
    void InBox(const btDbvtVolume& box, const Visit& visit) const {
        if (tree.m_root) InBox(*tree.m_root, box, visit);
    }

    /// `visit` may shorten the ray.
    template <class Visit>
    void AlongRay(const Ray& ray, const float& length, const Visit& visit) const {
        constexpr float Tiny = 1e-12f;
        const Vec3 inverse = 1.0f / glm::mix(ray.direction, Vec3(Tiny), glm::equal(ray.direction, Vec3(0)));
        if (tree.m_root) AlongRay(*tree.m_root, ray.origin, inverse, length, visit);
    }

    btDbvt tree;

private:
    template <class Visit>
    static void InBox(const btDbvtNode& node, const btDbvtVolume& box, const Visit& visit) {
        if (!Intersect(node.volume, box)) return;
        if (node.isleaf()) return visit(*static_cast<Shape*>(node.data));
        for (const btDbvtNode* child : node.childs) InBox(*child, box, visit);
    }

    template <class Visit>
    static void AlongRay(const btDbvtNode& node, Vec3 from, Vec3 inverse, const float& length, const Visit& visit) {
        const Vec3 a = (FromBullet(node.volume.Mins()) - from) * inverse;
        const Vec3 b = (FromBullet(node.volume.Maxs()) - from) * inverse;
        const Vec3 enter = glm::min(a, b), leave = glm::max(a, b);
        if (std::max({enter.x, enter.y, enter.z, 0.0f}) > std::min({leave.x, leave.y, leave.z, length})) return;
        if (node.isleaf()) return visit(*static_cast<Shape*>(node.data));
        for (const btDbvtNode* child : node.childs) AlongRay(*child, from, inverse, length, visit);
    }
};

}  // namespace engine::simulation
