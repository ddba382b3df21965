// The banner that names each fine, and the ticket for the two that are photographed. Neither charges anything.
#pragma once

#include "game/ui/VantPanel.h"
#include "game/ui/widgets/Money.h"
#include "records/catalogue/ViolationData.h"

namespace game {

class PenaltyPanel final : public Widget {
    void Enabled() override;
    Routine Set(ViolationType offence, int order);

    Ref<Icon> offenceSymbol;
    Ref<Text> reasonText, countText;
    Ref<PriceLine> penatyPrice;
    FIELDS(PenaltyPanel, offenceSymbol, reasonText, countText, penatyPrice)

    RoutineHandle showing;
};

/// Holds the truck until it is closed.
class ViolationPanel final : public VantPanel {
    void Enabled() override;
    void OffenceCounted(ViolationType offence, int order);
    void Fill(ViolationType offence, int order);
    void Close();

    Ref<Object> redLightViolationOBJ, highSpeedViolationOBJ, speedFact, redlightPanel;
    std::vector<Ref<Text>> dateText, timeText;
    Ref<Text> vehicleText, violationInfoText, highSpeedText;
    Ref<PriceLine> amountDueText;
    Ref<Image> redlightRawImage;
    Ref<Button> closeButton;
    FIELDS(ViolationPanel, redLightViolationOBJ, highSpeedViolationOBJ, speedFact, redlightPanel, dateText, timeText,
           vehicleText, violationInfoText, highSpeedText, amountDueText, redlightRawImage, closeButton)

    int speedOrder = 0;  // the ticket for speed comes some seconds after the offence
    bool isOpen = false;
};

}  // namespace game
