// The list of a shop tab. The four differ only in their store, their events and their card.
#pragma once

#include "engine/ui/widgets/RowList.h"
#include "engine/ui/widgets/ScrollView.h"
#include "game/ui/VantPanel.h"

namespace game {

class PF_Economy;

class ProductPanel : public VantPanel {
protected:
    /// Until it is disabled: `tab` fills the list from `store`, and a card's button raises `request` with its entry.
    template <class Card, class Entry>
    void Sell(Event<>& tab, std::vector<std::shared_ptr<Entry>> PF_Economy::* store,
              Event<std::shared_ptr<Entry>>& request);

private:
    void FrameEnd() override;
    void ShowProductPanel();

    Ref<RowList> rows;
    Ref<ScrollView> scrollView;
    Ref<Object> whileEmpty;
    FIELDS(ProductPanel, rows, scrollView, whileEmpty)

    Callback fill;
    bool isStale = false;
};

class DiamondPanel final : public ProductPanel {
    void Enabled() override;
};

class CashPanel final : public ProductPanel {
    void Enabled() override;
};

class BundlePanel final : public ProductPanel {
    void Enabled() override;
};

class BoostPanel final : public ProductPanel {
    void Enabled() override;
};

}  // namespace game
