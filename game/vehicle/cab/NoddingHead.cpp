#include "game/vehicle/cab/NoddingHead.h"

#include "engine/physics/Body.h"

namespace game {

REGISTER_COMPONENT(NoddingHead);

void NoddingHead::Physics() {
    constexpr float Damping = 0.08f, Farthest = 25;  // degrees
    constexpr float NoDrivingDoesThat = 3;           // m/s: the truck was put elsewhere, held, or let go
    const Body* cab = Owner().GetInParents<Body>();
    if (!cab) return;
    const Vec3 now = cab->VelocityAt(Owner().Position()), change = now - std::exchange(velocity, now);
    const Vec3 push = glm::length(change) < NoDrivingDoesThat ? change / -Time::PhysicsStep : Vec3(0);
    const Vec3 rest = glm::cross(weight, Owner().Parent()->DirectionToLocal(push));

    const float rate = Radians(360) * pace;
    speed += ((rest - turn) * rate - speed * (2 * Damping)) * (rate * Time::PhysicsStep);
    earlier = std::exchange(turn, turn + speed * Time::PhysicsStep);
    if (glm::length(turn) <= Farthest) return;
    turn = Normalise(turn) * Farthest;
    speed = Vec3(0);
}

void NoddingHead::Frame() {
    constexpr float Unseen = 0.02f;  // degrees: a truck that stands trembles on, and the picture has to rest
    const Vec3 now = Lerp(earlier, turn, Time::PhysicsBlend());
    if (glm::distance(now, shown) < Unseen) return;
    shown = now;
    Owner().SetLocalRotation(glm::normalize(Quat(1, shown * Radians(0.5f))));  // as good as sines for so little
}

}  // namespace game
