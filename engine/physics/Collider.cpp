#include "engine/physics/Collider.h"

#include <BulletCollision/CollisionShapes/btBoxShape.h>
#include <BulletCollision/CollisionShapes/btCapsuleShape.h>
#include <BulletCollision/CollisionShapes/btConvexHullShape.h>
#include <BulletCollision/CollisionShapes/btScaledBvhTriangleMeshShape.h>
#include <BulletCollision/CollisionShapes/btSphereShape.h>

#include "engine/physics/simulation/World.h"

namespace engine {

using namespace simulation;

REGISTER_COMPONENT(BoxCollider);
REGISTER_COMPONENT(SphereCollider);
REGISTER_COMPONENT(CapsuleCollider);
REGISTER_COMPONENT(MeshCollider);
REGISTER_COMPONENT(TerrainCollider);

void Collider::Reshape() {
    if (shape) shape->MarkReshaped();
}

bool Collider::IsThere(const AnyHandle& data) {
    if (!data.IsDone()) data.WhenDone(Lifetime(), [this] { Reshape(); });
    return bool(data);
}

Body* Collider::AttachedBody() const {
    for (const Object* object = &Owner(); object; object = object->Parent())
        if (Body* body = object->Get<Body>(); body && !body->ended) return body;
    return nullptr;
}

void Collider::Enabled() {
    WatchPose();
    FollowBody();
}

void Collider::Disabled() {
    if (shape) std::exchange(shape, nullptr)->Retire();
}

void Collider::FollowBody() {
    const Body* body = AttachedBody();
    if (!IsLive() || (body && !body->IsLive())) return Collider::Disabled();
    if (!shape) shape = new Shape(Service<World>(), *this);
    shape->MarkMoved();
}

void Collider::Moved(MoveCause cause) {
    if (cause == MoveCause::NewParent) return FollowBody();
    if (shape && !(cause == MoveCause::Simulation && shape->rigid)) shape->MarkMoved();
}

Geometry BoxCollider::MakeGeometry(Vec3 scale) {
    constexpr float Thinnest = 0.001f;
    return {std::make_unique<btBoxShape>(ToBullet(glm::max(glm::abs(size) * scale, Thinnest) / 2.0f))};
}

Geometry SphereCollider::MakeGeometry(Vec3 scale) {
    return {std::make_unique<btSphereShape>(radius * std::max({scale.x, scale.y, scale.z}))};
}

Geometry CapsuleCollider::MakeGeometry(Vec3 scale) {
    const float scaledRadius = radius * std::max(scale.x, scale.z);
    return {std::make_unique<btCapsuleShape>(scaledRadius, std::max(height * scale.y - 2 * scaledRadius, 0.0f))};
}

Geometry MeshCollider::MakeGeometry(Vec3 scale) {
    if (!IsThere(mesh) || mesh->vertices.empty()) return {};
    if (!convex) {
        if (!mesh->tree) return {};
        return {std::make_unique<btScaledBvhTriangleMeshShape>(&mesh->tree->form, ToBullet(scale)), mesh};
    }
    auto hull = std::make_unique<btConvexHullShape>();
    for (const Vec3& vertex : mesh->vertices) hull->addPoint(ToBullet(vertex * scale), false);
    hull->optimizeConvexHull();
    hull->setMargin(0.005f);
    hull->recalcLocalAabb();
    return {std::move(hull)};
}

std::optional<GroundWeights> TerrainCollider::WeightsAt(Vec3 point) const {
    const Vec3 local = Owner().DirectionToLocal(point - Owner().PointToWorld(center));
    return terrain ? terrain->WeightsAt({local.x, local.z}) : std::nullopt;
}

Geometry TerrainCollider::MakeGeometry(Vec3) {
    return IsThere(terrain) && !terrain->Tiles().empty() ? Geometry::OfTerrain(terrain) : Geometry();
}

}  // namespace engine
