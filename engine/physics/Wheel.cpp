#include "engine/physics/Wheel.h"

#include "engine/physics/simulation/Tyre.h"
#include "engine/physics/simulation/World.h"

namespace engine {

using namespace simulation;

REGISTER_COMPONENT(Wheel);

float FrictionCurve::At(float slip) const {
    slip = std::abs(slip);
    if (slip < extremumSlip) {
        const float rise = slip / extremumSlip;
        return Peak() * rise * (2 - rise);
    }
    const float fall = std::min((slip - extremumSlip) / std::max(asymptoteSlip - extremumSlip, 0.001f), 1.0f);
    return stiffness * (extremumValue + (asymptoteValue - extremumValue) * fall * fall * (3 - 2 * fall));
}

SuspensionSpring SuspensionSpring::Carrying(float kilograms, float sag, float damping) {
    const float stiffness = kilograms * Gravity / sag;
    return {stiffness, damping * 2 * std::sqrt(stiffness * kilograms)};
}

Wheel::Wheel() : tyre(std::make_unique<Tyre>(*this)) {}
Wheel::~Wheel() = default;

void Wheel::Enabled() {
    WatchPose();
    Service<World>().tyres.push_back(tyre.get());
}

void Wheel::Disabled() {
    tyre->Detach();
    std::erase(Service<World>().tyres, tyre.get());
}

void Wheel::Moved(MoveCause cause) {
    if (cause == MoveCause::NewParent) tyre->LeaveFormerBody();
}

const GroundHit& Wheel::Ground() const { return tyre->ground; }
float Wheel::Rpm() const { return tyre->spin * 60 / (2 * Pi); }
float Wheel::Travel() const { return tyre->travel; }

Vec3 Wheel::HubPosition() const { return Owner().PointToWorld(center + Axis::Down * (Travel() * suspensionDistance)); }
Quat Wheel::HubRotation() const { return Owner().Rotation() * Euler(tyre->turned, steerAngle, 0); }

}  // namespace engine
