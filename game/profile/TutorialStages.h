// What a stage of the tutorial does beside showing its steps.
#pragma once

#include "engine/ui/Ui.h"
#include "records/Record.h"
#include "records/player/ProfileStates.h"

namespace game {

/// Shows the garage with what has been chosen so far.
class UITutorialCreate final : public Component {
    void Enabled() override;
};

/// In a drive it opens the steps that wait for the driver: boarding, the way to the trailer, the delivery.
class UITutorialQuickMission final : public Component {
public:
    static void OpenMissions();
    static void OpenQuickMissions();
    static void StartMission();
    static void OpenMiniMap();

private:
    void Enabled() override;
    Routine ShowGarageArrows();
    void EnteredTruck();
    void TrailerDistancePlayer(bool near);
    void TellOfMirrors();

    Ref<Object> directToGarageArrows;
    int mirrorOpenCount = 0;  // how often the truck has come near the trailer
    bool knowsControls = false;
    bool tutorialOnce = false;
    bool isNearTrailer = false;
};

/// In the menu a stage passes itself if its deed is done: the backend may have done it without the game hearing of it,
/// and would refuse it a second time.
class UITutorialTalentUp final : public Component {
public:
    static void OpenProfile();
    static void AskToRaiseTalent();
    static void RaiseTalent();
    static void LeaveProfile();

private:
    void Enabled() override;
};

class UITutorialTruckBuy final : public Component {
public:
    static void OpenShowroom();
    static void AskToBuyTruck();
    static void OpenCalendar();
    /// The first one of that model is a gift.
    static bool HasBoughtTruck();

private:
    void Enabled() override;
};

class UITutorialDailyLogin final : public Component {
public:
    static bool IsRewardDue();
    static void ClaimReward();

private:
    void Enabled() override;
};

/// Lives only while the tutorial runs. Its button stays hidden unless somebody else shows it.
class UITutorialSkip final : public Component {
public:
    static inline InstanceRef<UITutorialSkip> Instance;

    void CheckTutorialState();
    /// Asks for the manager's closing words, and changes nothing else.
    void SkipButton();

    TutorialState currentTutorialState = TutorialState::None;
    Ref<Button> skipButton;

private:
    void Created() override { Instance.FirstWins(this); }
    void Enabled() override;
    void Disabled() override;
    void HideButton() { skipButton->Owner().SetActive(false); }
    void OnMissionCompleted();
    void OnProfileTalentChanged();
    void OnDailyLoginRewardClaimed();

    bool isSkipping = false;  // each reply then asks for the next stage's deed by itself
    FIELDS(UITutorialSkip, skipButton, isSkipping)
};

}  // namespace game
