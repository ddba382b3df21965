// The six talents: their levels, what each level gives, and the question before a point is spent.
#pragma once

#include "engine/ui/widgets/Bar.h"
#include "engine/ui/widgets/RowList.h"
#include "game/ui/VantPanel.h"
#include "records/player/Profile.h"

namespace game {

class TalentSelectionButton final : public Widget {
public:
    void Set(const ProfileTalentData& talent);
    void SetSelected(bool selected) { OwnElement().Set(state::on, selected); }

    std::string talentId;

private:
    Ref<Image> talentImage;
    Ref<Steps> talentLevelBar;
    Ref<Text> talentNameText;
    FIELDS(TalentSelectionButton, talentImage, talentLevelBar, talentNameText)
};

class TalentLevelExplanationPrefab final : public Widget {
public:
    void Set(int levelCount, const ProfileTalentData& talent);

private:
    Ref<Text> levelCountText, levelExplanationText;
    FIELDS(TalentLevelExplanationPrefab, levelCountText, levelExplanationText)
};

class ProfileTalentPanel final : public VantPanel {
    void Enabled() override;
    void SetProfileTalentPanel();
    void TalentSelected(const std::string& talentId);
    static void AskToRaise(int row);

    Ref<RowList> talentContentParent, levelExplanationContentParent;
    Ref<Text> skillPointCountText, selectedNameText;
    FIELDS(ProfileTalentPanel, talentContentParent, skillPointCountText, selectedNameText,
           levelExplanationContentParent)
};

/// The profile's root opens and closes it.
class UpgradeTalentPopUpPanel final : public VantPanel {
    void Enabled() override;
    void ShowUpgradeTalentPopUpPanel(bool state, const Shared<ProfileTalentData>& asked);

    Ref<Text> talentText;
    Ref<Button> closeButton, cancelButton, confirmButton;
    FIELDS(UpgradeTalentPopUpPanel, talentText, closeButton, cancelButton, confirmButton)

    Shared<ProfileTalentData> talent;
};

}  // namespace game
