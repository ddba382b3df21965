#include "game/profile/Talents.h"

#include "game/core/events/PlayFab.h"
#include "game/core/events/UIMenu.h"
#include "game/profile/Standing.h"
#include "game/ui/UIManager.h"

namespace game {

using namespace Vant::Events;

REGISTER_COMPONENT(TalentSelectionButton);
REGISTER_COMPONENT(TalentLevelExplanationPrefab);
REGISTER_COMPONENT(ProfileTalentPanel);
REGISTER_COMPONENT(UpgradeTalentPopUpPanel);

namespace {

const List<Shared<ProfileTalentData>>& Talents() { return GetPfProfile().profileTalent->talentList; }

int LevelsOf(TalentType type) {
    const auto rule = FirstWhere(GetPfContent().contentTalent->talentList,
                                 [type](const ContentTalentData& each) { return each.talentType == type; });
    return rule ? int(rule->upgradeTalentList.size()) : 0;
}

}  // namespace

void TalentSelectionButton::Set(const ProfileTalentData& talent) {
    Owner().name = talentId = NameOf(talent.TalentType);
    UIManager::Instance->SetImageSpriteAsync(talentId + "_active", *talentImage);
    talentLevelBar->Set(talent.TalentLevel, LevelsOf(talent.TalentType));
    talentNameText->SetKey(talentId);
    OwnElement().Set(":off", talent.TalentLevel == 0);
}

void TalentLevelExplanationPrefab::Set(int levelCount, const ProfileTalentData& talent) {
    levelCountText->SetText(Service<Texts>().GetWith("profile_talent_level", {{"{LEVEL}", Concat(levelCount)}}));
    levelExplanationText->SetKey(Concat(NameOf(talent.TalentType), "_level", levelCount, "_description"));
    OwnElement().Set(state::on, levelCount <= talent.TalentLevel);
}

void ProfileTalentPanel::Enabled() {
    Listen(UIMenu::ShowTalentsPanel, [this](bool state) {
        if (state) SetProfileTalentPanel();
    });
    Listen<&ProfileTalentPanel::TalentSelected>(UIMenu::TalentSelected);
    Listen(PlayFab::TalentLevelUpgraded, [this](TalentType raised) {
        SetProfileTalentPanel();
        TalentSelected(std::string(NameOf(raised)));
    });

    const auto select = [this](int row) {
        UIMenu::TalentSelected.Raise(talentContentParent->At<TalentSelectionButton>(row).talentId);
    };
    Listen(talentContentParent->picked, select);
    Listen(talentContentParent->pressed, [select](int row, const std::string&) {
        select(row);
        AskToRaise(row);
    });
}

void ProfileTalentPanel::SetProfileTalentPanel() {
    skillPointCountText->SetText(Concat(FreeSkillPoints()));
    talentContentParent->Fill<TalentSelectionButton>(
        Talents(), [](TalentSelectionButton& row, const Shared<ProfileTalentData>& talent) { row.Set(*talent); });
    if (!Talents().empty()) TalentSelected(talentContentParent->At<TalentSelectionButton>(0).talentId);
}

void ProfileTalentPanel::TalentSelected(const std::string& talentId) {
    for (TalentSelectionButton& row : talentContentParent->Rows<TalentSelectionButton>())
        row.SetSelected(row.talentId == talentId);
    const auto talent =
        FirstWhere(Talents(), [&](const ProfileTalentData& each) { return NameOf(each.TalentType) == talentId; });
    if (!talent) return;
    selectedNameText->SetKey(talentId);
    levelExplanationContentParent->Resize(LevelsOf(talent->TalentType));
    for (int index = 0; index < levelExplanationContentParent->Count(); ++index)
        levelExplanationContentParent->At<TalentLevelExplanationPrefab>(index).Set(index + 1, *talent);
}

// Whether it has a level left is for the backend to say.
void ProfileTalentPanel::AskToRaise(int row) {
    const Shared<ProfileTalentData> talent = Talents().at(row);
    if (FreeSkillPoints() < 1) return UIMenu::ShowErrorTalentSkillPoint.Raise(std::string(NameOf(talent->TalentType)));
    UIMenu::ShowUpgradeTalentPopUpPanel.Raise(true, talent);
}

void UpgradeTalentPopUpPanel::Enabled() {
    Listen<&UpgradeTalentPopUpPanel::ShowUpgradeTalentPopUpPanel>(UIMenu::ShowUpgradeTalentPopUpPanel);
    for (const Ref<Button>& button : {closeButton, cancelButton})
        Listen(button->onClick,
               [this] { UIMenu::ShowUpgradeTalentPopUpPanel.Raise(false, Shared<ProfileTalentData>(talent)); });
    Listen(confirmButton->onClick, [this] {
        if (talent) UIMenu::TalentLevelUp.Raise(talent->TalentType);
    });
}

void UpgradeTalentPopUpPanel::ShowUpgradeTalentPopUpPanel(bool, const Shared<ProfileTalentData>& asked) {
    talent = asked;
    if (talent) talentText->SetKey(NameOf(talent->TalentType));
}

}  // namespace game
