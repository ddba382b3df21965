// The model of a list screen: fill, choose, buy, refusal, refresh. Its layout is
// content/screens/samples/model-list.xml.
#include "game/backend/caches/PF_Inventory.h"
#include "game/core/events/PlayFab.h"
#include "game/core/events/UIMenu.h"
#include "game/economy/PF_Economy.h"
#include "game/ui/Funds.h"
#include "game/ui/widgets/Money.h"
#include "game/ui/widgets/Pages.h"
#include "game/ui/widgets/PopUps.h"

namespace game {
namespace {

using namespace Vant::Events;
using Offer = Shared<EconomyItem<EconomyCharacter>>;

const std::string& IdOf(const Offer& offer) { return offer->PurchaseItemId.Str(); }

bool IsForSale(const Offer& offer) {
    return !FirstWhere(GetPfInventory().characterList, [&](auto& owned) { return owned.ItemId == IdOf(offer); });
}

class ModelRow final : public Widget {
public:
    void Show(const Offer& offer) {
        picture->Load(IdOf(offer));
        name->SetKey(IdOf(offer));
        price->Show(*offer->SalePrice);
    }

private:
    Ref<Image> picture;
    Ref<Text> name;
    Ref<PriceLine> price;
    FIELDS(ModelRow, picture, name, price)
};

// It only asks. The busy overlay, the call and the pop-up of a failure follow from the event that it raises.
class ModelListPanel final : public VantPanel {
    void Enabled() override {
        Listen<&ModelListPanel::Choose>(offers->rows->picked);
        Listen<&ModelListPanel::AskToBuy>(buyButton->onClick);
        Listen<&ModelListPanel::Refresh>(PlayFab::OnVirtualCurrencyChanged);
        Fill();
    }

    void Fill() {
        forSale.clear();
        std::ranges::copy_if(GetPfEconomy().characterList, std::back_inserter(forSale), IsForSale);
        offers->Fill<ModelRow>(forSale, IdOf, [](ModelRow& row, const Offer& offer) { row.Show(offer); });
        offers->rows->Choose(0);
        buyButton->SetInteractable(!forSale.empty());
    }

    Routine Refresh() {
        co_await NextFrame();  // a purchase announces the balances first, and then stores what was bought
        Fill();
    }

    void Choose(int index) { portrait->Load(IdOf(forSale[index]) + "_fullbody"); }

    void AskToBuy() {
        const Offer offer = forSale[offers->rows->Chosen()];
        if (!AffordOrTell(*offer->SalePrice)) return;
        confirm->Ask({.headerKey = IdOf(offer),
                      .descriptionKey = "model_question",
                      .price = *offer->SalePrice,
                      .onYes = [offer] { UIMenu::ShopPurchaseCharacter.Raise(IdOf(offer), offer->SalePrice); }});
    }

    Ref<ListView> offers;
    Ref<Image> portrait;
    Ref<Button> buyButton;
    Ref<ConfirmPopUp> confirm;
    FIELDS(ModelListPanel, offers, portrait, buyButton, confirm)

    std::vector<Offer> forSale;
};

REGISTER_COMPONENT(ModelRow);
REGISTER_COMPONENT(ModelListPanel);

}  // namespace
}  // namespace game
