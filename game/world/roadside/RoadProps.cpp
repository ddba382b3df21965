#include "game/world/roadside/RoadProps.h"

#include "engine/object/Random.h"

namespace game {

REGISTER_COMPONENT(RoadWorker);
REGISTER_COMPONENT(MoveTarget);
REGISTER_COMPONENT(Movement);
REGISTER_COMPONENT(SpeedCameraKeeper);
REGISTER_COMPONENT(TrafficData);
REGISTER_COMPONENT(TrafficDisableCollider);

void RoadWorker::Started() {
    animator = Owner().Get<Animator>();
    animator->Play(digging ? "Digging" : "Talking");
    if (!digging && shovel) shovel->SetActive(false);
}

void MoveTarget::Frame() {
    constexpr float ReachSquared = 2;
    Owner().LookAt(goal);
    Owner().SetPosition(Owner().Position() + Owner().Forward() * speed * Time::Delta());
    const Vec3 left = goal - Owner().Position();
    if (dot(left, left) < ReachSquared) ChooseGoal();
}

void MoveTarget::ChooseGoal() {
    goal = {Dice().Range(-mapHalfSize, mapHalfSize), 0, Dice().Range(-mapHalfSize, mapHalfSize)};
}

}  // namespace game
