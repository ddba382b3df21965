// The screen of the driver on foot.
#pragma once

#include "game/records/Record.h"
#include "game/ui/VantPanel.h"

namespace game {

class CharacterMovePanel final : public VantPanel {
public:
    /// Writes where truck, trailer and driver stand into the cached drive; one that is missing keeps its pose.
    static void SetFreeDrivePosition();

private:
    void Enabled() override;
    void OfferToilet(bool offered);
    void EnterTruck();

    Ref<Button> miniMapBtn, pauseButton, enterTruckButton;
    Ref<UIGroup> toiletPopUpPanel;
    std::vector<Ref<Object>> corner;  // what the button size scales
    FIELDS(CharacterMovePanel, miniMapBtn, pauseButton, enterTruckButton, toiletPopUpPanel, corner)
};

}  // namespace game
