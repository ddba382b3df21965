#include "game/ui/widgets/UIAnimationPlayer.h"

#include "game/backend/caches/PF_Profile.h"
#include "game/core/events/PlayFab.h"
#include "game/core/events/UIMenu.h"
#include "game/ui/PanelActivator.h"

namespace game {

void UIAnimationPlayer::Enabled() {
    Listen<&UIAnimationPlayer::ShowVipPanel>(Vant::Events::UIMenu::ShowVipPanel);
    Listen<&UIAnimationPlayer::OnVIPChanged>(Vant::Events::PlayFab::OnVIPChanged);
}

void UIAnimationPlayer::ShowVipPanel() { currentVipLevel = GetPfProfile().profileStatistics->VIPLevel; }

void UIAnimationPlayer::OnVIPChanged() {
    newVipLevel = GetPfProfile().profileStatistics->VIPLevel;
    if (std::exchange(currentVipLevel, newVipLevel) != newVipLevel) LoadSprites();
}

Task<std::vector<Handle<Texture>>> LoadFrames(std::string name, int count) {
    std::vector<Handle<Texture>> frames;
    for (int index = 0; index < count; ++index) frames.emplace_back(Concat(name, index));
    for (Handle<Texture>& frame : frames) co_await frame;
    std::erase_if(frames, [](const Handle<Texture>& frame) { return !frame; });
    co_return frames;
}

void UIAnimationPlayer::LoadSprites() { Restart(run, Play(3)); }

Routine UIAnimationPlayer::Play(float time) {
    constexpr float UsualFrame = 1 / 60.0f;  // seconds; by its own frames a slow phone would keep its player waiting
    loadedSpriteList = co_await LoadFrames(imageName, imageCount);
    animationPanel->Owner().SetActive(true);
    PanelActivator::ActivePanelWithFadeNonBlock(animationPanel, 0);
    for (const Handle<Texture>& sprite : loadedSpriteList) {
        mainImage->SetPicture(sprite);
        co_await Seconds(time * UsualFrame);
    }
    co_await Seconds(0.5f);
    OnPlayAnimation();
    co_await Seconds(3);
    PanelActivator::DeActivePanelWithFade(animationPanel);
    co_await Seconds(1);
    loadedSpriteList.clear();
    mainImage->SetPicture({});
    OnAnimationCompleted();
}

}  // namespace game
