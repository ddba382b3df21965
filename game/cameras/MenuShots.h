// What moves and paces the slow tracking shots of the menu.
#pragma once

#include "engine/render/cameras/ShotList.h"
#include "engine/render/cameras/SmoothPath.h"
#include "game/cameras/CameraConst.h"
#include "records/Record.h"

namespace game {

/// Beside a shot list: holds each shot while its cart travels, and asks for a fade that hides the cut to the next.
class CameraBlendsMenu final : public Component {
public:
    static constexpr float FadeAt = 2.8f, CutAt = 2.98f;   // positions of a cart
    static constexpr float LongHold = 200, ShortHold = 4;  // seconds
    /// At this speed the cut comes when the picture has just become black.
    static constexpr float CartSpeed = (CutAt - FadeAt) / Vant::CameraConst::CAMERA_FADE_BLEND_MENU_DURATION;

private:
    void Started() override;
    void Physics() override;

    Ref<ShotList> _blendListCamera;
    Ref<Object> lastLiveChild;
    bool _once = false;      // this shot's fade has been asked for
    bool startBool = false;  // the first seconds are over
};

/// Rolls its object along a path, a tenth faster than its speed says, and only at time scale 1.
class DollyCartEdited final : public Component {
public:
    void SetCartPosition(float distanceAlongPath);

    Ref<SmoothPath> m_Path;
    PathUnit m_PositionUnits = PathUnit::Metres;
    float m_Speed = 0;
    float m_Position = 0;
    FIELDS(DollyCartEdited, m_Path, m_PositionUnits, m_Speed, m_Position)

private:
    void FrameEnd() override;
};

}  // namespace game
