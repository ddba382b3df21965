// <prize-popup>: what calendar, wheel, ladder and pro pack lay over themselves when they have paid.
#pragma once

#include "engine/ui/widgets/RowList.h"
#include "game/store/Goods.h"
#include "game/ui/VantPanel.h"
#include "game/ui/widgets/Confetti.h"

namespace game {

class PrizePopUp : public VantPanel {
protected:
    /// When there is only one.
    GoodsView& Prize() const {
        prizes->Resize(1);
        return prizes->At<GoodsView>(0);
    }
    /// What has to be told of the prize, if it is an item.
    void SetShown(bool shown, std::string_view itemId = {}) {
        const std::string effect = EffectOf(itemId);
        effectText->SetText(effect);
        effectText->Owner().SetActive(!effect.empty());
        shown ? ActivePanelWithFade(PanelSeconds) : DeActivePanelWithFade(PanelSeconds);
        if (shown) confetti->Play();
    }

    Ref<Text> headerText, effectText;
    Ref<RowList> prizes;
    Ref<Button> closeButton;
    Ref<Confetti> confetti;
    FIELDS(PrizePopUp, headerText, effectText, prizes, closeButton, confetti)

private:
    void Disabled() override { DeActivePanel(); }
};

}  // namespace game
