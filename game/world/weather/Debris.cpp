#include "game/world/weather/Debris.h"

#include "engine/object/Random.h"
#include "engine/object/Scene.h"
#include "game/world/weather/TornadoMath.h"

namespace game {

REGISTER_COMPONENT(TornadoData);
REGISTER_COMPONENT(Debris);
REGISTER_COMPONENT(SpawnDebris);

Vec3 TornadoData::ForceAt(Vec3 position, std::span<const Vec3> skeleton, float spinSpeed) const {
    // Metres from the axis. What is divided by the distance would have no bounds nearer than the first.
    constexpr float OnTheAxis = 0.1f, Calm = 1;
    const size_t piece = TornadoMath::FindIndex(skeleton, position);
    const Vec3 fromAxis = position - TornadoMath::AxisPoint(skeleton, piece, position);
    const float height = position.y - skeleton.front().y;
    const float distance = glm::length(fromAxis), radius = std::hypot(fromAxis.x, fromAxis.z);
    if (distance >= Reach) return Vec3(0);
    const float strength = forceCurve.Evaluate(distance / Reach);

    Vec3 force(0);
    if (height < Reach) {
        const Vec3 up = piece + 1 == skeleton.size() ? Axis::Up : Normalise(skeleton[piece + 1] - skeleton[piece]);
        force += strength * liftForce * up;
    }
    if (distance > Calm) force -= strength * suctionForce * fromAxis / distance;
    if (radius < OnTheAxis) return force;

    const float spin = strength * spinSpeed;
    force += forceLiftCurve.Evaluate(height / Reach) * (spin * spin / radius) * fromAxis / distance;
    return force + strength * rotationForce * Vec3(-fromAxis.z, 0, fromAxis.x) / radius;
}

void Debris::Started() {
    debrisRB = Owner().Get<Body>();
    if (const Object* tornado = FindTagged("Tornado")) tornadoScript = tornado->Get<Tornado>();
}

void Debris::Frame() {
    if (skeletonPiecesArray.empty() && tornadoScript) skeletonPiecesArray = tornadoScript->skeletonPiecesArray;
}

void Debris::Physics() {
    if (skeletonPiecesArray.empty() || !tornadoScript || !debrisRB || !TornadoData::current) return;
    TornadoMath::ReadPositions(skeletonPiecesArray, skeleton);
    const Vec3 force = TornadoData::current->ForceAt(debrisRB->Position(), skeleton, tornadoScript->tornadoSpinSpeed);
    if (force != Vec3(0)) debrisRB->AddForce(force);  // no force lets it sleep
}

void SpawnDebris::Started() {
    for (int i = 0; i < Count; ++i) {
        Object& copy = sphereDebris->Copy(&Owner());
        const Vec3 aside(Dice().Range(-Spread, Spread), 0, Dice().Range(-Spread, Spread));
        copy.SetPose(ProjectOnPlane(Owner().Position(), Axis::Up) + Axis::Up * sphereDebris->Position().y + aside,
                     Euler(0, 0, 0));
        copy.SetActive(true);
    }
}

}  // namespace game
