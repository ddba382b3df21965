// VIP: levels that are filled with diamonds, a tenth at a time, and that each pay their prizes once.
#pragma once

#include "engine/ui/Switcher.h"
#include "engine/ui/widgets/Bar.h"
#include "engine/ui/widgets/RowList.h"
#include "game/ui/widgets/Confetti.h"
#include "game/ui/widgets/PopUps.h"
#include "game/ui/widgets/UIAnimationPlayer.h"
#include "records/catalogue/ContentRules.h"

namespace game {

class VipPrizePrefab final : public Widget {
public:
    void Set(const VantCurrency& currency);
    void Set(const VIPPrize& vipPrize, bool isReached);
    void SetLockedImage(bool isReached) { OwnElement().Set(":reached", isReached); }

private:
    Ref<Image> prizeImage;
    Ref<Text> explanationText, insteadText;
    FIELDS(VipPrizePrefab, prizeImage, explanationText, insteadText)
};

class VipFillPanel final : public VantPanel {
    void Enabled() override;
    /// Kept between the present progress and a full level.
    void SetTarget(int tenths);
    VantCurrency Cost() const;
    void CheckDiamondToFill();

    Ref<Text> amountText, targetText, nextLevelText;
    Ref<Bar> fillImage, filledImage;
    Ref<Button> increaseButton, decreaseButton, fillButton, backButton;
    FIELDS(VipFillPanel, amountText, targetText, nextLevelText, fillImage, filledImage, increaseButton, decreaseButton,
           fillButton, backButton)

    int increaseRate = 0;  // the target, in tenths
};

/// Celebrates a new level.
class VipAnimation final : public UIAnimationPlayer {
    void Disabled() override;
    void OnPlayAnimation() override;
    void OnAnimationCompleted() override { HideGroup(badge); }

    Ref<UIGroup> badge;
    Ref<Text> levelText;
    Ref<Confetti> confetti;
    MORE_FIELDS(VipAnimation, UIAnimationPlayer, badge, levelText, confetti)
};

class VipRootPanel final : public VantPanel {
    void Enabled() override;
    void Frame() override;

    void ShowVipPanel();
    void SetVipPanel();
    void ShowVipPage(int page);
    void Close();

    Ref<Button> backButton, fillButton, leftButton, rightButton, infoButton;
    Ref<Text> currentVipLevelText, vipLevelBonusText, fillText, nextLevelText, vipExplanationText;
    Ref<Bar> fillImage;
    Ref<Object> vipBarField, maxVipText, vipNoPrize;
    Ref<RowList> vipPrizePrefabList;
    Ref<UIGroup> basePanel, vipFillPanel;
    Ref<InfoPanel> infoPanel;
    FIELDS(VipRootPanel, backButton, fillButton, leftButton, rightButton, infoButton, currentVipLevelText,
           vipLevelBonusText, fillText, nextLevelText, vipExplanationText, fillImage, vipBarField, maxVipText,
           vipNoPrize, vipPrizePrefabList, basePanel, vipFillPanel, infoPanel)

    Switcher views;
    std::pair<int, int> shownProgress;  // level and tenths
    int currentVipLevelPage = 0;        // 0 has no prizes
};

}  // namespace game
