// The player's own page: their card at the left, talents or achievements beside it, and the two pickers over it.
//
// game/profile is how a player sees themselves grow:
//
//   ProfileScreen.h        this page; Talents.h and AchievementScreens.h hold its two tabs
//   Characters.h           the shop's tab of drivers
//   AchievementManager     the twenty rules
//   LevelUp.h              what a new level brought, and its celebration
//   Standing.h             level, free points and routes, as all of these reckon them
//   TutorialManager        the first hour; its header has the map of the Tutorial files
#pragma once

#include "engine/ui/widgets/Bar.h"
#include "engine/ui/widgets/RowList.h"
#include "game/ui/widgets/Indicators.h"
#include "game/ui/widgets/PopUps.h"
#include "game/ui/widgets/SelectionButton.h"

namespace game {

class ProfileRootPanel final : public VantPanel {
    void Enabled() override;
    void ShowProfileRootPanel();
    void OpenTab(bool isTalent);
    void ShowUpgradeTalentPopUpPanel(bool state);
    void SetRedDots();
    void HideAllPanels();

    Ref<Button> backButton, TalentsButton, AchievementsButton, TruckSelectButton, CompanyLogoButton, talentInfoButton,
        achievementInfoButton;
    Ref<Object> backgroundParticle;
    Ref<UIGroup> TalentsPanel, AchievementsPanel, TruckSelectPanel, CompanyLogoPanel, PopUpBasePanel,
        UpgradeTalentPopUpPanel;
    Ref<InfoPanel> talentInfoPanel, achievementInfoPanel;
    Ref<Object> talentButtonRedDot;
    FIELDS(ProfileRootPanel, backButton, backgroundParticle, TalentsButton, AchievementsButton, TruckSelectButton,
           CompanyLogoButton, TalentsPanel, AchievementsPanel, TruckSelectPanel, CompanyLogoPanel, PopUpBasePanel,
           UpgradeTalentPopUpPanel, talentInfoButton, talentInfoPanel, achievementInfoButton, achievementInfoPanel,
           talentButtonRedDot)
};

/// The card.
class ProfilePanel final : public VantPanel {
    void Enabled() override;
    void ShowProfilePanel();
    void ShowFigures();
    void ShowFavouriteTruck();

    Ref<Image> characterPictureImage, favoriteTruckImage, companyLogoImage, truckLogoImage;
    Ref<Text> nameText, companyNameText, iDText, levelExpText, achievementsText, totalDistanceText, completedRouteText,
        truckCountText, truckNameText, companyNameTextBottom;
    Ref<Bar> levelExpBar;
    Ref<LevelBadge> levelBadge;
    FIELDS(ProfilePanel, characterPictureImage, favoriteTruckImage, companyLogoImage, nameText, companyNameText, iDText,
           levelExpText, levelExpBar, achievementsText, totalDistanceText, completedRouteText, truckCountText,
           truckLogoImage, truckNameText, companyNameTextBottom, levelBadge)
};

SELECTION_BUTTON(ProfileTruckSelectionButton);
SELECTION_BUTTON(ProfileCompanyLogoSelectionButton);

/// A tap sends the choice at once; Confirm only closes.
class ProfileSelectionPanel : public VantPanel {
protected:
    ProfileSelectionPanel(Event<bool>& show, Event<std::string>& chosen) : show(show), chosen(chosen) {}
    virtual std::vector<std::string> Catalogue() const = 0;

    Ref<Image> backgroundImage;
    Ref<RowList> contentParent;
    Ref<Button> confirmButton;
    FIELDS(ProfileSelectionPanel, backgroundImage, contentParent, confirmButton)

private:
    void Enabled() override;
    void Fill();
    void Mark(std::string_view itemId);

    Event<bool>& show;
    Event<std::string>& chosen;
};

class ProfileTrucksSelectionPanel final : public ProfileSelectionPanel {
public:
    ProfileTrucksSelectionPanel();

private:
    std::vector<std::string> Catalogue() const override;
};

class ProfileCompanyLogoSelectionPanel final : public ProfileSelectionPanel {
public:
    ProfileCompanyLogoSelectionPanel();

private:
    std::vector<std::string> Catalogue() const override;
};

}  // namespace game
