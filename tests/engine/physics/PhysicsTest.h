// An engine, and the few things that tests of physics are built from.
#pragma once

#include "engine/physics/Joint.h"
#include "engine/physics/Physics.h"
#include "tests/support/TestEngine.h"

namespace engine {

class PhysicsTest : public testing::Test {
protected:
    static BoxCollider& Box(std::string name, Vec3 position, Vec3 size = Vec3(1), Object* parent = nullptr) {
        Object& object = Object::Create(std::move(name), parent);
        object.SetLocalPosition(position);
        return object.Make<BoxCollider>([&](BoxCollider& box) { box.size = size; });
    }
    static BoxCollider& Zone(std::string name, Vec3 position, float size, Object* parent = nullptr) {
        BoxCollider& zone = Box(std::move(name), position, Vec3(size), parent);
        zone.isTrigger = true;
        return zone;
    }
    /// A wall or floor of panels. Each two points are an edge that they share.
    static void Strip(std::string name, std::vector<Vec3> edges, Object* parent = nullptr) {
        std::vector<uint32_t> corners;
        for (uint32_t at = 0; at + 2 < edges.size(); at += 2)
            corners.insert(corners.end(), {at, at + 2, at + 3, at, at + 3, at + 1});
        Object::Create(std::move(name), parent).Add<MeshCollider>().mesh =
            std::make_shared<CollisionMesh>(std::move(edges), std::move(corners));
    }
    /// Its top is at height 0.
    static BoxCollider& Floor() { return Box("Floor", {0, -1, 0}, {200, 2, 200}); }
    static Body& Crate(Vec3 position, Object* parent = nullptr) {
        return Box("Crate", position, Vec3(1), parent).Owner().Add<Body>();
    }
    static Body& FloatingCrate(Vec3 position, Object* parent = nullptr) {
        Body& body = Crate(position, parent);
        body.useGravity = false;
        return body;
    }

    TestEngine engine;
};

MATCHER_P2(IsNear, wanted, tolerance, "") {
    *result_listener << "which is " << arg.x << " " << arg.y << " " << arg.z;
    return glm::distance(arg, wanted) <= tolerance;
}

}  // namespace engine
