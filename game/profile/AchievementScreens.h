// Where achievements are seen: all of them in the profile, and the new ones over the hub.
#pragma once

#include "engine/ui/widgets/Bar.h"
#include "engine/ui/widgets/RowList.h"
#include "game/ui/VantPanel.h"
#include "records/player/Progress.h"

namespace game {

/// Its element is :on for one that is owned.
class AchievementPrefab final : public Widget {
public:
    void Set(records::AchievementType type, bool isOwn);

private:
    void ShowProgress(records::AchievementType type, bool isOwn);

    Ref<Image> achievementImageActive;
    Ref<Text> achievementNameText;
    Ref<Text> achievementExplanationText, progressText;  // the pop-up has neither of them, nor the bar
    Ref<Bar> progressBar;
    FIELDS(AchievementPrefab, achievementImageActive, achievementNameText, achievementExplanationText, progressText,
           progressBar)
};

class AchievementsPanel final : public VantPanel {
    void Enabled() override;
    void ShowAchievementsPanel();

    Ref<RowList> achievementContentParent;
    FIELDS(AchievementsPanel, achievementContentParent)
};

/// The hub opens it. What it shows is noted as seen at once.
class NewAchievementPopUpPanel final : public VantPanel {
    void Enabled() override;
    void ShowNewAchievementPopUpPanel();

    Ref<RowList> achievements;
    Ref<Button> closeButton, exitButton;
    int slots = 0;     // any more wait for the next time
    int inOneRow = 0;  // any more make the list "crowded"
    FIELDS(NewAchievementPopUpPanel, achievements, closeButton, exitButton, slots, inOneRow)
};

}  // namespace game
