// A small counter that takes the place of the driving screen while the driver stands at a pump. It buys nothing.
#pragma once

#include "engine/ui/widgets/Bar.h"
#include "game/ui/VantPanel.h"
#include "records/Record.h"

namespace game {

class CharacterRootPanel final : public VantPanel {
public:
    float priceval = 0;

private:
    void Enabled() override;
    void Started() override;
    Routine FuelLoad();
    void InitValues();
    Routine FuelLoadBreak();
    void FuelLoading();

    Ref<UIGroup> fuelLoadPanel, characterMovePanel, gamePlayPanel;
    Ref<Button> loadButton;
    Ref<Bar> fuelBar;
    Ref<Text> fuelValueTxt, priceTxt;
    FIELDS(CharacterRootPanel, fuelLoadPanel, characterMovePanel, gamePlayPanel, loadButton, fuelBar, fuelValueTxt,
           priceTxt)
};

}  // namespace game
