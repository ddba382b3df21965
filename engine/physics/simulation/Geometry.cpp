#include "engine/physics/simulation/Geometry.h"

#include <BulletCollision/CollisionDispatch/btCollisionWorld.h>
#include <BulletCollision/CollisionShapes/btBoxShape.h>
#include <BulletCollision/CollisionShapes/btSphereShape.h>
#include <BulletCollision/CollisionShapes/btTriangleShape.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkEpa2.h>
#include <BulletCollision/NarrowPhaseCollision/btRaycastCallback.h>
#include <LinearMath/btAabbUtil2.h>

namespace engine::simulation {
namespace {

constexpr float TerrainStride = 40;  // m of a long ray that are searched at once

// The one concave type for which Bullet assumes no class of its own.
constexpr int TerrainType = FAST_CONCAVE_MESH_PROXYTYPE;

class TerrainForm final : public btConcaveShape {
public:
    explicit TerrainForm(const HeightField& field) : field(field) { m_shapeType = TerrainType; }

    void processAllTriangles(btTriangleCallback* callback, const btVector3& low, const btVector3& high) const override {
        field.ForTriangles({FromBullet(low), FromBullet(high)}, [callback](HeightField::Triangle& triangle) {
            btVector3 corners[] = {ToBullet(triangle[0]), ToBullet(triangle[1]), ToBullet(triangle[2])};
            callback->processTriangle(corners, 0, 0);
        });
    }
    void getAabb(const btTransform& pose, btVector3& low, btVector3& high) const override {
        btTransformAabb(ToBullet(field.Extent().min), ToBullet(field.Extent().max), 0, pose, low, high);
    }
    void setLocalScaling(const btVector3&) override {}
    const btVector3& getLocalScaling() const override { return scale; }
    void calculateLocalInertia(btScalar, btVector3& inertia) const override { inertia.setZero(); }
    const char* getName() const override { return "Terrain"; }

private:
    const HeightField& field;
    btVector3 scale{1, 1, 1};
};

/// A hit in the axes of the form.
struct LocalHit {
    float distance;
    btVector3 normal;
};

/// The stretch of a ray that lies inside a box.
struct Passage {
    Passage(const btVector3& from, const btVector3& direction, const btVector3& low, const btVector3& high) {
        for (int i = 0; i < 3; ++i) {
            if (direction[i] == 0) {
                if (from[i] < low[i] || from[i] > high[i]) leave = -Endless;
                continue;
            }
            const float a = (low[i] - from[i]) / direction[i], b = (high[i] - from[i]) / direction[i];
            if (std::min(a, b) > enter) axis = i;
            enter = std::max(enter, std::min(a, b));
            leave = std::min(leave, std::max(a, b));
        }
    }

    float enter = -Endless;
    float leave = Endless;
    int axis = 0;  // across the face through which it enters
};

// Bullet finds hits on convex forms by approach, which is too rough for a wheel on a large box.
std::optional<LocalHit> CastBox(const btBoxShape& box, const btVector3& from, const btVector3& direction) {
    const btVector3 half = box.getHalfExtentsWithMargin();
    const Passage passage(from, direction, -half, half);
    if (passage.enter < 0 || passage.enter > passage.leave) return std::nullopt;
    btVector3 normal(0, 0, 0);
    normal[passage.axis] = direction[passage.axis] > 0 ? -1 : 1;
    return LocalHit{passage.enter, normal};
}

std::optional<LocalHit> CastSphere(float radius, const btVector3& from, const btVector3& direction) {
    const float toMiddle = -from.dot(direction);
    const float halfChordSquared = radius * radius - (from + direction * toMiddle).length2();
    if (halfChordSquared < 0 || toMiddle < std::sqrt(halfChordSquared)) return std::nullopt;
    const float distance = toMiddle - std::sqrt(halfChordSquared);
    return LocalHit{distance, (from + direction * distance) / radius};
}

struct NearestTriangle final : btTriangleRaycastCallback {
    using btTriangleRaycastCallback::btTriangleRaycastCallback;

    btScalar reportHit(const btVector3& hitNormal, btScalar fraction, int, int) override {
        normal = hitNormal;
        return fraction;
    }

    btVector3 normal{0, 0, 0};
};

/// The distance of the hit is a share of the way.
std::optional<LocalHit> CastStretch(btCollisionShape& form, const btVector3& from, const btVector3& to) {
    // The triangles around a short ray, such as a tyre's, are found sooner than those along it.
    constexpr float Short = 5;  // m
    if (form.getShapeType() == TerrainType || (form.isConcave() && from.distance(to) < Short)) {
        NearestTriangle nearest(from, to);
        btVector3 low = from, high = from;
        low.setMin(to);
        high.setMax(to);
        static_cast<const btConcaveShape&>(form).processAllTriangles(&nearest, low, high);
        if (nearest.m_hitFraction >= 1) return std::nullopt;
        return LocalHit{nearest.m_hitFraction, nearest.normal};
    }
    static btCollisionObject unmoved;
    const btQuaternion none = btQuaternion::getIdentity();
    btCollisionWorld::ClosestRayResultCallback nearest(from, to);
    btCollisionWorld::rayTestSingle(btTransform(none, from), btTransform(none, to), &unmoved, &form,
                                    btTransform::getIdentity(), nearest);
    if (!nearest.hasHit()) return std::nullopt;
    return LocalHit{nearest.m_closestHitFraction, nearest.m_hitNormalWorld.normalized()};
}

std::optional<LocalHit> CastAny(btCollisionShape& form, const btVector3& from, const btVector3& direction,
                                float length) {
    const btVector3 room(1, 1, 1);
    btVector3 low, high;
    form.getAabb(btTransform::getIdentity(), low, high);
    const Passage passage(from, direction, low - room, high + room);
    const float end = std::min(passage.leave, length);
    const float stride = form.getShapeType() == TerrainType ? TerrainStride : Endless;
    constexpr float Overlap = 0.01f;  // so that nothing slips through between two stretches

    for (float start = std::max(passage.enter, 0.0f); start < end; start += stride) {
        const float stop = std::min(start + stride + Overlap, end);
        if (auto hit = CastStretch(form, from + direction * start, from + direction * stop))
            return LocalHit{Lerp(start, stop, hit->distance), hit->normal};
    }
    return std::nullopt;
}

bool BoxesOverlap(const btConvexShape& a, const btConvexShape& b, const btTransform& bInA) {
    btVector3 lowA, highA, lowB, highB;
    a.getAabb(btTransform::getIdentity(), lowA, highA);
    b.getAabb(bInA, lowB, highB);
    return TestAabbAgainstAabb2(lowA, highA, lowB, highB);
}

/// Tells it only of boxes and spheres, and leaves what lies close to their surface to the exact test.
bool Holds(const btConvexShape& form, const btVector3& point) {
    if (form.getShapeType() == SPHERE_SHAPE_PROXYTYPE)
        return point.length() < static_cast<const btSphereShape&>(form).getRadius();
    if (form.getShapeType() != BOX_SHAPE_PROXYTYPE) return false;
    const btVector3 half = static_cast<const btBoxShape&>(form).getHalfExtentsWithoutMargin();
    return std::abs(point.x()) < half.x() && std::abs(point.y()) < half.y() && std::abs(point.z()) < half.z();
}

bool ConvexOverlap(const btConvexShape& a, const btConvexShape& b, const btTransform& bInA) {
    const btTransform aInB = bInA.inverse();
    // Most that meet are a part of a truck and a large zone around it.
    const btVector3 middle(0, 0, 0);
    if (Holds(b, aInB.getOrigin()) && Holds(a, middle)) return true;
    if (Holds(a, bInA.getOrigin()) && Holds(b, middle)) return true;
    if (!BoxesOverlap(a, b, bInA) || !BoxesOverlap(b, a, aInB)) return false;
    btGjkEpaSolver2::sResults result;
    const btVector3 guess = bInA.getOrigin().fuzzyZero() ? btVector3(1, 0, 0) : bInA.getOrigin();
    if (!btGjkEpaSolver2::Distance(&a, btTransform::getIdentity(), &b, bInA, guess, result))
        return result.status == btGjkEpaSolver2::sResults::Penetrating;
    return result.distance <= a.getMargin() + b.getMargin();
}

struct AnyTriangle final : btTriangleCallback {
    AnyTriangle(const btConvexShape& convex, const btTransform& pose) : convex(convex), pose(pose) {}

    void processTriangle(btVector3* corners, int, int) override {
        if (touches) return;
        btTriangleShape triangle(pose.invXform(corners[0]), pose.invXform(corners[1]), pose.invXform(corners[2]));
        triangle.setMargin(0);
        touches = ConvexOverlap(convex, triangle, btTransform::getIdentity());
    }

    const btConvexShape& convex;
    const btTransform& pose;
    bool touches = false;
};

btIndexedMesh Described(const CollisionMesh& mesh) {
    btIndexedMesh part;
    part.m_numTriangles = int(mesh.indices.size() / 3);
    part.m_triangleIndexBase = reinterpret_cast<const unsigned char*>(mesh.indices.data());
    part.m_triangleIndexStride = 3 * sizeof(uint32_t);
    part.m_numVertices = int(mesh.vertices.size());
    part.m_vertexBase = reinterpret_cast<const unsigned char*>(mesh.vertices.data());
    part.m_vertexStride = sizeof(Vec3);
    return part;
}

btTriangleIndexVertexArray* Filled(btTriangleIndexVertexArray& triangles, const CollisionMesh& mesh) {
    Bounds bounds;
    for (const Vec3& vertex : mesh.vertices) bounds.Add(vertex);
    triangles.addIndexedMesh(Described(mesh));
    triangles.setPremadeAabb(ToBullet(bounds.min), ToBullet(bounds.max));
    return &triangles;
}

}  // namespace

TriangleTree::TriangleTree(const CollisionMesh& mesh) : form(Filled(triangles, mesh), true) {}

Geometry Geometry::OfTerrain(const Handle<HeightField>& field) {
    return {std::make_unique<TerrainForm>(*field), field};
}

std::optional<RayHit> Geometry::Cast(const btTransform& pose, const Ray& ray, float length) const {
    const btVector3 from = pose.invXform(ToBullet(ray.origin)), direction = ToBullet(ray.direction) * pose.getBasis();
    std::optional<LocalHit> hit;
    if (form->getShapeType() == BOX_SHAPE_PROXYTYPE) {
        hit = CastBox(static_cast<const btBoxShape&>(*form), from, direction);
    } else if (form->getShapeType() == SPHERE_SHAPE_PROXYTYPE) {
        hit = CastSphere(static_cast<const btSphereShape&>(*form).getRadius(), from, direction);
    } else if (!Convex() || !Overlaps(pose, btSphereShape(0), Pose{ray.origin}.Transform())) {
        hit = CastAny(*form, from, direction, length);
    }
    if (!hit || hit->distance > length) return std::nullopt;
    return RayHit{ray.At(hit->distance), FromBullet(pose.getBasis() * hit->normal), hit->distance};
}

std::optional<RayHit> Geometry::Sweep(const btTransform& pose, const btConvexShape& mover, const Ray& ray,
                                      float length) const {
    static btCollisionObject unmoved;
    const btTransform from = Pose{ray.origin}.Transform(), to = Pose{ray.At(length)}.Transform();
    btCollisionWorld::ClosestConvexResultCallback nearest(from.getOrigin(), to.getOrigin());
    btCollisionWorld::objectQuerySingle(&mover, from, to, &unmoved, form.get(), pose, nearest, 0);
    if (!nearest.hasHit()) return std::nullopt;
    return RayHit{FromBullet(nearest.m_hitPointWorld), FromBullet(nearest.m_hitNormalWorld),
                  nearest.m_closestHitFraction * length};
}

bool Geometry::Overlaps(const btTransform& pose, const btConvexShape& other, const btTransform& otherPose) const {
    const btTransform otherHere = pose.inverseTimes(otherPose);
    if (Convex()) return ConvexOverlap(*Convex(), other, otherHere);

    btVector3 low, high;
    other.getAabb(otherHere, low, high);
    AnyTriangle any(other, otherHere);
    static_cast<const btConcaveShape&>(*form).processAllTriangles(&any, low, high);
    return any.touches;
}

}  // namespace engine::simulation
