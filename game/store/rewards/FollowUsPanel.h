// The game's pages, each with a prize for the first visit; and the pop-up that leads to the desktop edition.
#pragma once

#include "engine/ui/Switcher.h"
#include "engine/ui/widgets/RowList.h"
#include "game/ui/VantPanel.h"
#include "game/ui/widgets/Money.h"
#include "records/catalogue/ContentRules.h"

namespace game {

/// Those that this version has an address for.
std::vector<Shared<SocialMediaFollowRule>> PagesToFollow();

class SocialMediaFollowSelectionButton final : public Widget {
public:
    void Set(const SocialMediaFollowRule& rule);
    void SetFollowState(bool state);

private:
    Ref<Icon> networkIcon;
    Ref<Text> networkText;
    Ref<PriceLine> socialMediaPrizeValueText;
    Ref<Object> tickImage, followButton;
    FIELDS(SocialMediaFollowSelectionButton, networkIcon, networkText, socialMediaPrizeValueText, tickImage,
           followButton)
};

/// The thanks; a tap anywhere leads back to the list.
class FollowUsDescriptionPanel final : public VantPanel {
    void Enabled() override;

    Ref<Button> panelButton;
    FIELDS(FollowUsDescriptionPanel, panelButton)
};

class FollowUsPanel final : public VantPanel {
    void Enabled() override;

    void ShowFollowUsPanel(bool state);
    void CheckFollowStatus();
    void Follow(int row);
    void TakeBackPrize();

    Ref<Button> backButton;
    Ref<RowList> rows;
    Ref<UIGroup> basePanel, descriptionPanel;
    FIELDS(FollowUsPanel, backButton, rows, basePanel, descriptionPanel)

    Switcher views;
    std::vector<Shared<SocialMediaFollowRule>> rules;  // of the rows
    Shared<SocialMediaFollowRule> unanswered;          // its prize is in the balance, but not yet the backend's word
};

class SteamDirectPanel final : public VantPanel {
    void Created() override;

    Ref<Button> continueButton, closeButton;
    FIELDS(SteamDirectPanel, continueButton, closeButton)
};

}  // namespace game
