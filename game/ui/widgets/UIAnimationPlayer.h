// A short film in a pop-up, for a new level or VIP level.
#pragma once

#include "engine/ui/Ui.h"

namespace game {

using namespace engine;

/// Loads `name` + 0 .. count - 1 side by side and gives those that exist, in order.
Task<std::vector<Handle<Texture>>> LoadFrames(std::string name, int count);

/// Loads the pictures `imageName` + 0 .. imageCount - 1, shows them once in order, holds the last and fades out.
class UIAnimationPlayer : public Component {
public:
    void ShowLevelUpPanel() { LoadSprites(); }

    Ref<UIGroup> animationPanel;
    Ref<Image> mainImage;
    std::string imageName;
    int imageCount = 0;
    FIELDS(UIAnimationPlayer, animationPanel, mainImage, imageName, imageCount)

protected:
    /// Half a second after the last picture has appeared.
    virtual void OnPlayAnimation() = 0;
    /// A second after the pop-up began to fade.
    virtual void OnAnimationCompleted() = 0;

    void Enabled() override;

    int currentVipLevel = 0;
    int newVipLevel = 0;

private:
    void ShowVipPanel();
    void OnVIPChanged();
    /// Begins anew if it is playing.
    void LoadSprites();
    /// Each picture stays for `time` frames.
    Routine Play(float time);

    std::vector<Handle<Texture>> loadedSpriteList;
    RoutineHandle run;
};

}  // namespace game
