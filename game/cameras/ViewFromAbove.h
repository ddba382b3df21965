// The view from above: over the truck to the road ahead, and in reverse to what lies behind the rig.
#pragma once

#include "engine/render/cameras/VirtualCamera.h"
#include "records/Record.h"

namespace game {

/// The truck's nose stays at the top of the picture. The road ahead comes back once the truck has driven on for a
/// while: who parks changes between R and D again and again.
class ViewFromAbove final : public FollowCamera {
public:
    /// What nothing may hide: the cab, or in reverse the rig's tail.
    Vec3 Shown() const;

    float nose = 0, tail = 0;  // m ahead of the truck's origin, where the rig is straight
    MORE_FIELDS(ViewFromAbove, FollowCamera, nose, tail)

private:
    struct Offsets {
        Vec3 eye, aim;
    };

    void Enabled() override;
    void FrameEnd() override;
    std::optional<Vec3> Place() override;
    std::optional<Vec3> Aim() const override;

    bool IsInReverse() const;
    float MetresToStop() const;
    Offsets OverTail() const;
    Offsets Present() const;

    Vec3 lastBacked{0};
    float wanted = 0;            // 0 to look ahead, 1 to look back
    float share = 0, speed = 0;  // the same as it is shown, and how fast that changes
};

}  // namespace game
