// Walks its object along a path to a point.
#pragma once

#include "engine/navigation/NavMesh.h"
#include "engine/object/Object.h"

namespace engine {

/// It turns the object, and moves it through its WalkingBody or Body if it has one.
class NavAgent : public Component {
public:
    /// False if there is no way to begin with. The path is renewed when the meshes change.
    bool GoTo(Vec3 point);
    void Stop();

    bool IsUnderWay() const { return nextCorner < path.corners.size(); }
    const NavPath& Path() const { return path; }
    float RemainingDistance() const;

    float speed = 1.4f;          // m/s
    float turningSpeed = 360;    // degrees a second
    float arrivalRadius = 0.3f;  // m
    NavAreas areas = AllNavAreas;
    FIELDS(NavAgent, speed, turningSpeed, arrivalRadius, areas)

    /// At the end of the path, be it complete or partial.
    Event<> arrived{"arrived"};

private:
    void Physics() override;
    void Disabled() override { Stop(); }
    Vec3 ToNextCorner() const;
    void Move();

    NavPath path;
    size_t nextCorner = 0;
    Vec3 destination;
    Vec3 velocity;
    int meshVersion = 0;
};

}  // namespace engine
