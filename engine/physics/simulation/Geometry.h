// The form of a collider as Bullet knows it, and the exact tests on it.
#pragma once

#include <BulletCollision/CollisionShapes/btBvhTriangleMeshShape.h>
#include <BulletCollision/CollisionShapes/btConvexShape.h>
#include <BulletCollision/CollisionShapes/btTriangleIndexVertexArray.h>

#include "engine/physics/Physics.h"
#include "engine/physics/simulation/Bullet.h"

namespace engine::simulation {

struct Geometry {
    static Geometry OfTerrain(const Handle<HeightField>& field);

    /// The hits are in the world and name no collider.
    std::optional<RayHit> Cast(const btTransform& pose, const Ray& ray, float length) const;
    std::optional<RayHit> Sweep(const btTransform& pose, const btConvexShape& mover, const Ray& ray,
                                float length) const;
    bool Overlaps(const btTransform& pose, const btConvexShape& other, const btTransform& otherPose) const;

    const btConvexShape* Convex() const {
        return form->isConvex() ? static_cast<const btConvexShape*>(form.get()) : nullptr;
    }

    std::unique_ptr<btCollisionShape> form;
    AnyHandle data;  // what the form points into
};

class TriangleTree {
public:
    explicit TriangleTree(const CollisionMesh& mesh);

    btTriangleIndexVertexArray triangles;
    btBvhTriangleMeshShape form;
};

}  // namespace engine::simulation
