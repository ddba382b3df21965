// The lengths of the fades that hide a change of view, in seconds.
#pragma once

namespace game::Vant::CameraConst {

inline constexpr float CAMERA_FADE_BLEND_START_MENU_DURATION = 0.6f;
inline constexpr float CAMERA_FADE_BLEND_MENU_DURATION = 2;
inline constexpr float CAMERA_FADE_MENU_DURATION = 0.1f;
inline constexpr float CAMERA_FADE_SHOWROOM_OPEN_DURATION = 0;
inline constexpr float CAMERA_FADE_SHOWROOM_OPEN_DELAY = 0;
inline constexpr float CAMERA_FADE_SHOWROOM_CLOSE_DURATION = 0.5f;
inline constexpr float CAMERA_FADE_SHOWROOM_CLOSE_DELAY = 0.5f;
inline constexpr float CAMERA_FADE_MAIN_MENU_OPEN_DURATION = 0;
inline constexpr float CAMERA_FADE_MAIN_MENU_OPEN_DELAY = 0;
inline constexpr float CAMERA_FADE_MAIN_MENU_CLOSE_DURATION = 0.5f;
inline constexpr float CAMERA_FADE_MAIN_MENU_CLOSE_DELAY = 0.5f;
inline constexpr float CAMERA_FADE_COMPANY_DURATION = 0.1f;
inline constexpr float CAMERA_FADE_DELAY = 0;
inline constexpr float CAMERA_FADE_DURATION = 0.5f;

}  // namespace game::Vant::CameraConst
