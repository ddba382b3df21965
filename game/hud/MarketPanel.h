// The food market, which the driver walks into.
#pragma once

#include "engine/ui/widgets/RowList.h"
#include "game/ui/VantPanel.h"
#include "game/ui/widgets/Money.h"
#include "records/catalogue/Catalogue.h"

namespace game {

class MarketItemSelectionButton final : public Component {
public:
    void Set(const EconomyItem<EconomyFood>& food);

    std::string ItemId;
    Ref<Text> foodName, gainText;
    Ref<Image> foodImage;
    Ref<PriceLine> priceText;
    Ref<Button> buyUseButton;
    FIELDS(MarketItemSelectionButton, foodName, gainText, foodImage, priceText, buyUseButton)
};

class MarketPanel final : public VantPanel {
    void Enabled() override;
    void EnteredMarket();
    void SetHungerRate();
    void SetMarketPanel();
    void ShowWhatCanBeBought();
    void Buy(int row);

    Ref<RowList> marketContentParent;
    Ref<Button> exitButton;
    FIELDS(MarketPanel, marketContentParent, exitButton)

    std::vector<Shared<EconomyItem<EconomyFood>>> economyFoodList;
};

}  // namespace game
