#include "game/store/shop/ProductPanel.h"

#include "game/core/events/PlayFab.h"
#include "game/core/events/UIMenu.h"
#include "game/economy/PF_Economy.h"
#include "game/store/MediationManager.h"
#include "game/store/shop/ProductCards.h"

namespace game {

using namespace Vant::Events;

REGISTER_COMPONENT(DiamondPanel);
REGISTER_COMPONENT(CashPanel);
REGISTER_COMPONENT(BundlePanel);
REGISTER_COMPONENT(BoostPanel);

namespace {

template <class Entry>
bool IsListed(const Shared<Entry>& entry) {
    if (!entry->SalePrice || entry->SalePrice->CurrencyCode == CurrencyCode::None || !entry->First()) return false;
    return !As<EconomyNoAds>(entry->First()) || (MediationManager::ShowsAdsUnasked() && !IsFreeOfAds());
}

}  // namespace

template <class Card, class Entry>
void ProductPanel::Sell(Event<>& tab, std::vector<Shared<Entry>> PF_Economy::* store, Event<Shared<Entry>>& request) {
    // The store may be read anew while the cards stand.
    const auto shown = std::make_shared<std::vector<Shared<Entry>>>();
    fill = [this, shown, store] {
        shown->clear();
        std::ranges::copy_if(GetPfEconomy().*store, std::back_inserter(*shown), IsListed<Entry>);
        rows->Fill<Card>(
            *shown, [](const Shared<Entry>& entry) { return entry->PurchaseItemId.Str(); },
            [](Card& card, const Shared<Entry>& entry) { card.Set(*entry); });
        whileEmpty->SetActive(shown->empty());
    };
    isStale = true;
    Listen<&ProductPanel::ShowProductPanel>(tab);
    Listen(rows->pressed, [shown, &request](int index, const std::string&) { request.Raise(shown->at(index)); });
    // A purchase tells of the balances before its goods are in the inventory.
    Listen(PlayFab::OnVirtualCurrencyChanged, [this] { isStale = true; });
}

void ProductPanel::ShowProductPanel() {
    isStale = false;
    fill();
    scrollView->SetOffset({0, 0});
    rows->PopIn();
}

void ProductPanel::FrameEnd() {
    if (std::exchange(isStale, false) && canvasGroup->opacity > 0) fill();
}

void DiamondPanel::Enabled() {
    Sell<ProductPrefab>(UIMenu::ShowDiamondPanel, &PF_Economy::diamondList, UIMenu::ShowBuyProductPopUpDiamond);
}

void CashPanel::Enabled() {
    Sell<ProductPrefab>(UIMenu::ShowCashPanel, &PF_Economy::cashList, UIMenu::ShowBuyProductPopUpCash);
}

void BundlePanel::Enabled() {
    Sell<BundlePrefab>(UIMenu::ShowBundlePanel, &PF_Economy::bundleList, UIMenu::ShowBuyProductPopUpBundle);
}

void BoostPanel::Enabled() {
    Sell<BoostPrefab>(UIMenu::ShowBoostPanel, &PF_Economy::boostList, UIMenu::ShowBuyProductPopUpBoost);
}

}  // namespace game
