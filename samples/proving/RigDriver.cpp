#include "samples/proving/RigDriver.h"

#include "game/vehicle/input/CarInputListener.h"
#include "game/vehicle/physics/MTC_TruckTrailer.h"

namespace game {
namespace {

constexpr float TailBehindKingPin = 12.2f;  // m

Vec3 Ahead(const Body& body) { return body.Rotation() * Axis::Forward; }
float Lean(const Body& body) { return std::abs(Degrees(std::asin(Clamp((body.Rotation() * Axis::Right).y, -1, 1)))); }

}  // namespace

RigDriver::RigDriver(const TruckPool& truckPool, const TrailerPool* trailerPool) : truck(truckPool.MTC) {
    for (const Ref<MTC_WheelCollider>& wheel : truck->allWheelColliders) {
        wheels.push_back(wheel->wheelCollider());
        wheelbase = std::max(wheelbase, -wheel->Owner().PositionWithin(truck->Owner()).z);
    }
    if (!trailerPool) return;
    trailer = trailerPool->Root()->Get<Body>();
    const std::vector<Ref<Wheel>>& trailerWheels = trailer->Owner().Get<MTC_TruckTrailer>()->wheelColliders;
    for (const Ref<Wheel>& wheel : trailerWheels) {
        wheels.push_back(wheel);
        trailerBase -= wheel->Owner().PositionWithin(trailer->Owner()).z / float(trailerWheels.size());
    }
}

Routine RigDriver::Go(float seconds, std::function<void()> drive) {
    co_await GoUntil([] { return false; }, std::move(drive), seconds);
}

Task<float> RigDriver::GoUntil(std::function<bool()> isDone, std::function<void()> drive, float atMost) {
    float seconds = 0;
    for (; seconds < atMost - Time::PhysicsStep / 2 && !isDone(); seconds += Time::Delta()) {
        if (drive) drive();
        co_await NextFrame();
        Watch();
    }
    co_return seconds;
}

void RigDriver::Watch() {
    worst.lean = std::max({worst.lean, Lean(*truck->rigid), trailer ? Lean(*trailer) : 0});
    worst.fold = std::max(worst.fold, std::abs(Fold()));
    if (trailer) worst.gap = std::max(worst.gap, trailer->Owner().Get<Joint>()->Gap());
    for (const Ref<Wheel>& wheel : wheels) worst.wheelsUp += !wheel->Ground();
    worst.wheelsWatched += int(wheels.size());
}

void RigDriver::StartAt(float kmh) {
    const Vec3 velocity = Ahead(*truck->rigid) * FromKmh(kmh);
    for (Body* body : truck->Owner().GetAllInChildren<Body>()) body->SetVelocity(velocity);
}

void RigDriver::HoldSpeed(float kmh) {
    const float missing = (kmh - Speed()) * float(truck->direction);
    truck->gasInput = Clamp01(missing * 0.5f);
    truck->brakeInput = Clamp(-missing * 0.1f - 0.1f, 0, BrakePressure);
}

void RigDriver::SteerWheelsTo(float degrees) { truck->steerInput = Clamp(degrees / truck->steerAngle, -1, 1); }

void RigDriver::SteerTo(Vec3 target) {
    const Vec3 way = glm::conjugate(truck->rigid->Rotation()) * (target - Front());
    SteerWheelsTo(Degrees(std::atan2(2 * wheelbase * way.x, way.x * way.x + way.z * way.z)));
}

/// The truck folds the rig so that the trailer turns towards the line.
void RigDriver::BackAlong(Vec3 linePoint, Quat lineRotation) {
    const Quat toLine = glm::conjugate(lineRotation);
    const float beside = (toLine * (OnTrailer(trailerBase) - linePoint)).x;
    const Vec3 way = toLine * Ahead(*trailer);
    const float wantedHeading = Clamp(0.12f * beside, -1, 1);
    const float wantedFold = Clamp(-2 * (wantedHeading - std::atan2(way.x, way.z)), -0.6f, 0.6f);
    const float fold = Radians(Fold());
    SteerWheelsTo(Degrees(std::atan(wheelbase * std::sin(fold) / trailerBase) - 2 * (wantedFold - fold)));

    const float missing = 5 + Speed();
    truck->gasInput = Clamp(missing * 0.2f, 0, 0.5f);
    truck->brakeInput = Clamp(-missing * 0.2f, 0, BrakePressure);
}

Task<float> RigDriver::BrakeToAStop() {
    const Vec3 from = Front();
    truck->gasInput = 0;
    truck->brakeInput = BrakePressure;
    co_await GoUntil([this] { return Speed() * float(truck->direction) <= 0.1f; }, {}, 30);
    co_return glm::distance(Front(), from);
}

float RigDriver::Speed() const { return ToKmh(glm::dot(truck->rigid->Velocity(), Ahead(*truck->rigid))); }

Vec3 RigDriver::OnTrailer(float behind) const { return trailer->Position() - Ahead(*trailer) * behind; }
Vec3 RigDriver::Tail() const { return OnTrailer(TailBehindKingPin); }

float RigDriver::Fold() const {
    if (!trailer) return 0;
    const Vec3 level(1, 0, 1);
    return SignedAngle(Ahead(*trailer) * level, Ahead(*truck->rigid) * level, Axis::Up);
}

}  // namespace game
