#include "game/cameras/PictureLook.h"

#include "game/cameras/CameraManager.h"

namespace game {

PostEffects* MainCameraEffects() { return CameraManager::Instance->mainCamera->Owner().Get<PostEffects>(); }

void SetPictureLook(const PictureLook& look) {
    constexpr float GainAtFullSaturation = 0.12f;
    PostEffects* effects = MainCameraEffects();
    if (!effects) return;
    effects->LoadPreset(look.preset);
    effects->settings.contrast = look.contrast;
    effects->settings.bloom.on = look.bloom;
    effects->settings.saturation = 1 + look.saturation * GainAtFullSaturation;
}

void BlurWorld(bool blurred) { CameraManager::Instance->mainCamera->Owner().Get<BlurEffect>()->SetEnabled(blurred); }

}  // namespace game
