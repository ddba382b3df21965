#include "game/cameras/ViewFromAbove.h"

#include "game/vehicle/physics/MTC_CarControllerV3.h"
#include "game/vehicle/records/TruckProperties.h"
#include "game/vehicle/trailer/TrailerTruck.h"

namespace game {

REGISTER_COMPONENT(ViewFromAbove);

void ViewFromAbove::Enabled() {
    FollowCamera::Enabled();
    share = wanted = IsInReverse() ? 1 : 0;
    speed = 0;
}

void ViewFromAbove::FrameEnd() {
    constexpr float TurnsWithin = 6;    // m
    constexpr float SmoothTime = 0.4f;  // s
    if (!follow) return;
    if (IsInReverse()) {
        lastBacked = follow->Position();
        wanted = 1;
    }
    const float drivenOn = glm::distance(follow->Position(), lastBacked) + MetresToStop();
    wanted = Clamp(1 - drivenOn / TurnsWithin, 0, wanted);
    share = SmoothDamp(share, wanted, speed, SmoothTime, Time::Delta());
}

// Whoever sets off briskly has to see in time what stands there.
float ViewFromAbove::MetresToStop() const {
    constexpr float GentleBraking = 1;  // m/s²
    const MTC_CarControllerV3* truck = follow->Get<MTC_CarControllerV3>();
    const float onward = truck ? std::max(truck->ForwardVelocity(), 0.0f) : 0;
    return onward * onward / (2 * GentleBraking);
}

bool ViewFromAbove::IsInReverse() const {
    const MTC_CarControllerV3* truck = follow ? follow->Get<MTC_CarControllerV3>() : nullptr;
    return truck && truck->direction() == -1;
}

Vec3 ViewFromAbove::Shown() const {
    if (wanted < 0.5f) return follow->Position();
    const TruckProperties& truck = *follow->Get<TruckProperties>();
    const float hitch = truck.jointTrailer->PositionWithin(*follow).z;
    return truck.connectedTrailer ? truck.connectedTrailer->Owner().PointToWorld({0, 0, tail - hitch})
                                  : follow->PointToWorld({0, 0, tail});
}

// From right above the tail: from further back, a hall at the end of the bay would hide it.
ViewFromAbove::Offsets ViewFromAbove::OverTail() const {
    constexpr float Tilt = 4;                         // degrees towards the road ahead
    constexpr float Top = 0.95f, Panel = -0.5f;       // of half the picture's height, from its middle
    constexpr float BeforeNose = 2, BehindTail = 12;  // m that are shown between the two
    const float half = std::tan(Radians(lens.fieldOfView / 2));
    const auto slopeAt = [&](float row) { return std::tan(Radians(Tilt) + std::atan(row * half)); };
    const float height = (nose + BeforeNose - tail + BehindTail) / (slopeAt(Top) - slopeAt(Panel));
    const float eye = nose + BeforeNose - height * slopeAt(Top);
    return {{0, height, eye}, {0, 0, eye + height * slopeAt(0)}};
}

ViewFromAbove::Offsets ViewFromAbove::Present() const {
    const Offsets back = OverTail();
    return {Lerp(followOffset, back.eye, share), Lerp(lookOffset, back.aim, share)};
}

std::optional<Vec3> ViewFromAbove::Place() {
    return follow ? std::optional(follow->Position() + AxesOf(*follow, binding) * Present().eye) : std::nullopt;
}

std::optional<Vec3> ViewFromAbove::Aim() const {
    return lookAt ? std::optional(lookAt->Position() + lookAt->Rotation() * Present().aim) : std::nullopt;
}

}  // namespace game
