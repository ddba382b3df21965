#include "game/world/cells/Curtain.h"

#include "engine/ui/UIGroup.h"
#include "game/cameras/CameraManager.h"

namespace game::Curtain {
namespace {

UIGroup& Cover() { return *CameraManager::Instance->gridLoadingPanel->Get<UIGroup>(); }

}  // namespace

void Draw() {
    ShowGroup(&Cover());
    Cover().Owner().SetActive(true);
}

void FadeOut(float seconds) { engine::FadeOut(&Cover(), seconds); }
void Remove() { Cover().Owner().SetActive(false); }
bool IsDrawn() { return Cover().Owner().IsActiveSelf(); }

}  // namespace game::Curtain
