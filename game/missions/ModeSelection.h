// The three screens of picture cards between the hub and a drive.
#pragma once

#include "game/ui/VantPanel.h"
#include "records/catalogue/Places.h"

namespace game {

class ContinueMissionPopUpPanel;

/// For who may set off from here on a load: one of his needs would run out on the way.
void TellIfFineIsNear();

/// Free drive, missions or online.
class GameTypeSelectionPanel final : public VantPanel {
public:
    /// Buys the journey; the drive begins when the backend has answered.
    static void FastTravelFreeDrive(CityType city);
    static void StartFreeDriveIn(CityType city);

private:
    void Enabled() override;
    void FreeDrive();

    Ref<Button> FreeDriveBtn, MissionsPanelBtn, OnlinePanelBtn, backButton;
    Ref<ContinueMissionPopUpPanel> continueMissionPopUpPanel;
    FIELDS(GameTypeSelectionPanel, FreeDriveBtn, MissionsPanelBtn, OnlinePanelBtn, backButton,
           continueMissionPopUpPanel)
};

/// Quick, career or special.
class ModeSelectionPanel final : public VantPanel {
    void Enabled() override;
    void ShowLocks();
    void OpenCareer();
    void OpenSpecialRoads();

    Ref<Button> QuickMissionBtn, CareerBtn, SpecialBtn, backButton;
    FIELDS(ModeSelectionPanel, QuickMissionBtn, CareerBtn, SpecialBtn, backButton)
};

/// The six special roads; all but the first need a pro pack.
class SpecialModeSelectionPanel final : public VantPanel {
    void Enabled() override;
    void CheckProPack();
    void MissionSelected(SpecialRoadType road);
    static void BuyProPack();
    /// In the order of SpecialRoadType.
    std::array<Ref<Button>, 6> Roads() const {
        return {mountainBtn, marbleBtn, coalMineBtn, mineBtn, frozenBtn, volcanoBtn};
    }

    Ref<Button> mountainBtn, marbleBtn, coalMineBtn, mineBtn, frozenBtn, volcanoBtn, backButton, getProObj;
    FIELDS(SpecialModeSelectionPanel, mountainBtn, marbleBtn, coalMineBtn, mineBtn, frozenBtn, volcanoBtn, backButton,
           getProObj)
};

}  // namespace game
