// The ladder of rewarded ads: watched in order, and begun anew some time after the last one.
#pragma once

#include "engine/ui/widgets/RowList.h"
#include "game/store/rewards/PrizePopUp.h"
#include "records/catalogue/ContentRules.h"

namespace game {

/// Above zero while the player has to wait for it.
std::chrono::milliseconds UntilLadderBeginsAnew();

class WatchToEarnButton final : public Widget {
public:
    void Set(const AdPlacementData& placement, int availableIndex);

private:
    Ref<Text> stepText, prizeText;
    Ref<Image> itemImage;
    Ref<Button> watchButton;
    FIELDS(WatchToEarnButton, stepText, prizeText, itemImage, watchButton)
};

class WatchToEarnCongratulationsPanel final : public PrizePopUp {
    void Enabled() override;
};

class WatchToEarnPanel final : public VantPanel {
    void Enabled() override;
    void Frame() override;

    void ShowWatchToEarnPanel();
    void SetWatchToEarnData();
    void ResetWatchToEarnData();
    void Close();

    Ref<RowList> watchToEarnButtonList;
    Ref<Button> backButton;
    Ref<Object> countPanel;
    Ref<Text> countdownText;
    FIELDS(WatchToEarnPanel, watchToEarnButtonList, backButton, countPanel, countdownText)

    int shownIndex = 0;
};

}  // namespace game
