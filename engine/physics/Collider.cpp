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

Geometry BoxCollider::MakeGeometry(Vec3 scale) const {
    constexpr float Thinnest = 0.001f;
    return {std::make_unique<btBoxShape>(ToBullet(glm::max(glm::abs(size) * scale, Thinnest) / 2.0f))};
}

Geometry SphereCollider::MakeGeometry(Vec3 scale) const {
    return {std::make_unique<btSphereShape>(radius * std::max({scale.x, scale.y, scale.z}))};
}

Geometry CapsuleCollider::MakeGeometry(Vec3 scale) const {
    const float scaledRadius = radius * std::max(scale.x, scale.z);
    return {std::make_unique<btCapsuleShape>(scaledRadius, std::max(height * scale.y - 2 * scaledRadius, 0.0f))};
}

void MeshCollider::SetMesh(std::shared_ptr<const CollisionMesh> value) {
    triangles = std::move(value);
    Reshape();
}

void MeshCollider::CopiedFrom(const Component& original, const Copies&) {
    triangles = static_cast<const MeshCollider&>(original).triangles;
}

Geometry MeshCollider::MakeGeometry(Vec3 scale) const {
    if (!triangles || triangles->vertices.empty()) return {};
    if (!convex) {
        if (!triangles->tree) return {};
        return {std::make_unique<btScaledBvhTriangleMeshShape>(&triangles->tree->form, ToBullet(scale)), triangles};
    }
    auto hull = std::make_unique<btConvexHullShape>();
    for (const Vec3& vertex : triangles->vertices) hull->addPoint(ToBullet(vertex * scale), false);
    hull->optimizeConvexHull();
    hull->setMargin(0.005f);
    hull->recalcLocalAabb();
    return {std::move(hull)};
}

void TerrainCollider::SetTerrain(std::shared_ptr<const HeightField> value) {
    field = std::move(value);
    Reshape();
}

void TerrainCollider::CopiedFrom(const Component& original, const Copies&) {
    field = static_cast<const TerrainCollider&>(original).field;
}

std::optional<GroundWeights> TerrainCollider::WeightsAt(Vec3 point) const {
    const Vec3 local = Owner().DirectionToLocal(point - Owner().PointToWorld(center));
    return field ? field->WeightsAt({local.x, local.z}) : std::nullopt;
}

Geometry TerrainCollider::MakeGeometry(Vec3) const {
    return field && !field->Tiles().empty() ? Geometry::OfTerrain(field) : Geometry();
}

}  // namespace engine
