// The grading of the main camera's picture, which differs between the menu and the drive.
#pragma once

#include <string_view>

#include "engine/render/effects/CameraEffects.h"

namespace game {

struct PictureLook {
    std::string_view preset;
    float contrast = 1;
    bool bloom = false;
    float saturation = 0;  // added: 0 leaves the colours as they are
};

/// Null on devices that can't afford them.
engine::PostEffects* MainCameraEffects();
void SetPictureLook(const PictureLook& look);
/// The picture of the world stands still and blurs, for a screen that lies over all of it.
void BlurWorld(bool blurred);

}  // namespace game
