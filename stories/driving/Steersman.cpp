#include "stories/driving/Steersman.h"

#include "game/vehicle/Rig.h"

namespace stories {

// Whoever turns left by more than a right angle has to begin earlier, or he ends up on the far kerb.
float Steersman::AimAhead(const Leg& leg, float along, float kmh) {
    constexpr float Corner = 14, MetresARadian = 12, Most = 5;
    const float leftwards = -TurnBetween(HeadingOf(leg.WayAt(along)), HeadingOf(leg.WayAt(along + Corner)));
    return 5 + kmh * 0.2f + Clamp((leftwards - Pi / 2) * MetresARadian, 0, Most);
}

float Steersman::WheelsOver(const Rig& rig, const Way& way, size_t at) {
    constexpr float Answers = 0.25f;  // seconds that the wheel takes to follow
    const auto front = [&](size_t index) { return rig.measures.FrontOf(way[index]); };
    const float along = glm::dot(Flat(rig.Front()) - front(at), Normalise(front(at + 1) - front(at)));
    const size_t soon =
        std::min(at + size_t(std::max(along + game::FromKmh(rig.Speed()) * Answers, 0.0f)), way.size() - 2);
    return rig.WheelsAlong(front(soon), HeadingOf(front(soon + 1) - front(soon)));
}

float Steersman::KmhOver(const Rig& rig, const Way& way, size_t at) {
    constexpr float Bending = 11, Straight = 20;
    const auto ahead = std::span(way).subspan(at, std::min<size_t>(9, way.size() - at));
    const bool bends = std::ranges::any_of(ahead, [](const Stance& stance) { return stance.bend != 0; });
    return std::min(bends ? Bending : Straight, CreepingKmh + 1.8f * float(way.size() - 2 - at));
}

float Steersman::WheelsOn(const Rig& rig, const Leg& leg, float along, float aside) {
    return game::WheelsTowards(*rig.truck, leg.Beside(along + AimAhead(leg, along, rig.Speed()), aside));
}

float Steersman::KmhOn(const Rig& rig, const Leg& leg, float along) {
    constexpr float Unhurried = -2;  // km/h to the limits
    return leg.KmhAt(along, Unhurried);
}

Hands Steersman::Work(const Rig& rig, float wheelDegrees, float kmh, const Hands& before) {
    constexpr float Slack = 0.04f;
    Hands hands;
    hands.lock = Clamp(wheelDegrees / rig.truck->steerAngle, -1, 1);
    const float missing = hands.lock - rig.truck->_steerInput;
    hands.arrow = missing > Slack ? Key::D : missing < -Slack ? Key::A : Key::None;
    // Pedals know only up and down, so the foot taps them.
    const float speed = rig.Speed() * float(rig.truck->direction());
    hands.gas = kmh > 0 && speed < kmh - (before.gas ? 0 : kmh * 0.02f);
    hands.brake = kmh <= 0 || speed > kmh + (before.brake ? 0.5f : 2);
    return hands;
}

}  // namespace stories
