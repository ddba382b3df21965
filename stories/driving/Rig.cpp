#include "stories/driving/Rig.h"

#include "engine/physics/Collider.h"
#include "game/vehicle/Rig.h"
#include "game/vehicle/physics/MTC_TruckTrailer.h"
#include "game/vehicle/records/TruckProperties.h"
#include "game/vehicle/trailer/TrailerTruck.h"

namespace stories {

using namespace game;

namespace {

float HeadingOfBody(const Body& body) { return HeadingOf(Flat(body.Rotation() * Axis::Forward)); }

Body* TrailerOf(const MTC_CarControllerV3& truck) {
    return truck.HasTrailer() ? truck.scp->connectedTrailer->Owner().Get<Body>() : nullptr;
}

}  // namespace

Rig::Rig(MTC_CarControllerV3& truck) : Rig(truck, TrailerOf(truck)) {}

Rig::Rig(MTC_CarControllerV3& driven, Body* towed) : truck(driven), trailer(towed), wheelbase(WheelbaseOf(driven)) {
    const auto behindFront = [&](const Object& part) { return -part.PositionWithin(truck->Owner()).z; };
    measures.frontAxle = behindFront(*truck->scp->jointTrailer);
    measures.nose = measures.frontAxle - behindFront(*truck->scp->frontTransform);
    if (!trailer) return;
    trailer->Owner().ForEachInChildren<BoxCollider>([&](const BoxCollider& box) {
        const float rear = box.Owner().PositionWithin(trailer->Owner()).z + box.center.z - box.size.z / 2;
        if (!box.isTrigger) measures.tail = std::max(measures.tail, -rear);
    });
    const std::vector<Ref<Wheel>>& wheels = trailer->Owner().Get<MTC_TruckTrailer>()->wheelColliders;
    for (const Ref<Wheel>& wheel : wheels)
        measures.trailerAxles -= wheel->Owner().PositionWithin(trailer->Owner()).z / float(wheels.size());
}

float Rig::Speed() const { return ToKmh(glm::dot(truck->rigid->Velocity(), truck->rigid->Rotation() * Axis::Forward)); }

Stance Rig::Now() const {
    const float heading = HeadingOfBody(*truck->rigid);
    return {Flat(Front()) - Towards(heading) * measures.frontAxle, heading,
            trailer ? HeadingOfBody(*trailer) : heading};
}

float Rig::WheelsAlong(Vec2 linePoint, float heading) const {
    constexpr float BackOnLineWithin = 2;  // m
    const float beside = glm::dot(Flat(Front()) - linePoint, RightOf(heading));
    return Degrees(TurnBetween(Now().truck, heading) - std::atan(beside / BackOnLineWithin));
}

// The truck folds the rig so that the trailer turns towards the line.
float Rig::WheelsToBackThrough(const Stance& wanted) const {
    constexpr float MostFold = 0.6f;  // radians beyond the wanted one
    const Stance now = Now();
    const float beside = glm::dot(measures.RearOf(now) - measures.RearOf(wanted), RightOf(wanted.trailer));
    const float turnLeft = Clamp(beside * (trailer ? 0.1f : 0.3f), -1, 1) - TurnBetween(wanted.trailer, now.trailer);
    if (!trailer) return Degrees(std::atan(wheelbase * (wanted.bend - 0.9f * turnLeft)));

    const float wantedFold = wanted.Fold() + Clamp(-2 * turnLeft, -MostFold, MostFold);
    const float holding = wanted.bend + (std::sin(now.Fold()) - std::sin(wanted.Fold())) / measures.trailerAxles;
    return Degrees(std::atan(wheelbase * holding) - 2 * (wantedFold - now.Fold()));
}

}  // namespace stories
