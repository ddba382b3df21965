// The small components of what stands along the roads.
#pragma once

#include "engine/animation/Animator.h"
#include "game/records/Record.h"

namespace game {

/// Digs, or talks with empty hands.
class RoadWorker final : public Component {
public:
    bool digging = false;
    Ref<Object> shovel;
    Ref<Animator> animator;
    FIELDS(RoadWorker, digging, shovel, animator)

private:
    void Started() override;
};

/// Runs from one random goal to the next, on a square of the plane y = 0 round the world's origin.
class MoveTarget final : public Component {
public:
    float speed = 55;  // m/s
    Vec3 goal{0};
    float mapHalfSize = 500;
    FIELDS(MoveTarget, speed, goal, mapHalfSize)

private:
    void Started() override { ChooseGoal(); }
    void Frame() override;
    void ChooseGoal();
};

class Movement final : public Component {
public:
    Vec3 movementVector{0};  // m/s in the world
    FIELDS(Movement, movementVector)

private:
    void Frame() override { Owner().SetPosition(Owner().Position() + movementVector * Time::Delta()); }
};

class SpeedCameraKeeper final : public Component {
public:
    float requiredSpeed = 0;  // km/h
    FIELDS(SpeedCameraKeeper, requiredSpeed)
};

class TrafficData final : public Component {};

/// It goes with its cell: all cells share one frame, so one that stayed would lie in the next.
class TrafficDisableCollider final : public Component {};

}  // namespace game
