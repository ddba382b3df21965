// <prize-popup>: what calendar, wheel and ladder lay over themselves when they have paid.
#pragma once

#include "game/store/Goods.h"
#include "game/ui/VantPanel.h"
#include "game/ui/widgets/Confetti.h"

namespace game {

class PrizePopUp : public VantPanel {
protected:
    void SetShown(bool shown) {
        shown ? ActivePanelWithFade(PanelSeconds) : DeActivePanelWithFade(PanelSeconds);
        if (shown) confetti->Play();
    }

    Ref<Text> headerText;
    Ref<GoodsView> prize;
    Ref<Button> closeButton;
    Ref<Confetti> confetti;
    FIELDS(PrizePopUp, headerText, prize, closeButton, confetti)

private:
    void Disabled() override { DeActivePanel(); }
};

}  // namespace game
