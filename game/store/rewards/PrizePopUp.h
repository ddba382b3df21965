// <prize-popup>: what calendar, wheel and ladder lay over themselves when they have paid.
#pragma once

#include "game/store/Goods.h"
#include "game/ui/VantPanel.h"
#include "game/ui/widgets/Confetti.h"

namespace game {

class PrizePopUp : public VantPanel {
protected:
    /// What has to be told of the prize, if it is an item.
    void SetShown(bool shown, std::string_view itemId = {}) {
        const std::string effect = EffectOf(itemId);
        effectText->SetText(effect);
        effectText->Owner().SetActive(!effect.empty());
        shown ? ActivePanelWithFade(PanelSeconds) : DeActivePanelWithFade(PanelSeconds);
        if (shown) confetti->Play();
    }

    Ref<Text> headerText, effectText;
    Ref<GoodsView> prize;
    Ref<Button> closeButton;
    Ref<Confetti> confetti;
    FIELDS(PrizePopUp, headerText, effectText, prize, closeButton, confetti)

private:
    void Disabled() override { DeActivePanel(); }
};

}  // namespace game
