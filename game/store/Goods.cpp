#include "game/store/Goods.h"

#include "game/backend/PF_Company.h"
#include "game/backend/PF_Inventory.h"
#include "game/economy/PF_Economy.h"
#include "game/ui/Figures.h"

namespace game {

REGISTER_COMPONENT(GoodsView);

namespace {

bool OwnsOneOfAKind(std::string_view itemId) {
    const auto isInAny = [itemId](const auto&... lists) {
        return (FirstWhere(lists, [itemId](const Item& item) { return item.ItemId == itemId; }) || ...);
    };
    const PF_Inventory& own = GetPfInventory();
    return isInAny(own.truckList, own.characterList, own.regionTicketList, own.inventoryBoostNoAdsList,
                   own.inventoryProPackList, own.inventorySpecialOfferList, GetPfCompany().companyDriverList,
                   GetPfCompany().companyOfficeList);
}

const wire::BundleContents* BundleOf(std::string_view itemId) {
    const wire::CatalogItem* item = GetPfEconomy().FindCatalogItem(itemId);
    return item && item->Bundle ? &*item->Bundle : nullptr;
}

std::string Percent(float share) { return Concat("%", RoundHalfAway(share * 100)); }

}  // namespace

bool WouldOwnTwice(std::string_view itemId) {
    if (OwnsOneOfAKind(itemId)) return true;
    const wire::BundleContents* bundle = BundleOf(itemId);
    // Everybody has one of the pro pack's tickets.
    if (!bundle || GetPfEconomy().FindCatalogItem(itemId)->ItemClass == "ProPack") return false;
    return std::ranges::any_of(bundle->Items, [](const String& piece) { return OwnsOneOfAKind(piece); });
}

Shared<IEconomyItem> FindGoods(std::string_view itemId) {
    EconomyItem<IEconomyItem> entry;
    const wire::CatalogItem* item = GetPfEconomy().FindCatalogItem(itemId);
    if (item && !item->Bundle) GetPfEconomy().MapIEconomyItemHelper(entry, *item);
    return entry.First();
}

std::optional<VantCurrency> MoneyInPack(std::string_view itemId) {
    const wire::BundleContents* pack = BundleOf(itemId);
    if (!pack || pack->Currencies.empty() || !pack->Items.empty()) return {};
    const wire::Price& money = pack->Currencies.front();
    for (const CurrencyCode code : ValuesOf<CurrencyCode>())
        if (money.Code == NameOf(code)) return VantCurrency{code, money.Amount};
    return {};
}

std::string ContentOf(std::string_view itemId) {
    const wire::BundleContents* bundle = BundleOf(itemId);
    return bundle && !bundle->Items.empty() ? bundle->Items.front().Str() : std::string(itemId);
}

std::string BonusOf(const Shared<IEconomyItem>& goods) {
    if (const auto boost = As<EconomyBoostXP>(goods)) return Percent(boost->GetData()->XPBonus);
    if (const auto boost = As<EconomyBoostCurrency>(goods)) return Percent(boost->GetData()->CurrencyBonus);
    if (const auto kit = As<EconomyBoostRepairKit>(goods)) return Percent(kit->GetData()->RepairKitBonus);
    if (const auto voucher = As<EconomyBoostDriverDiscount>(goods))
        return Percent(voucher->GetData()->DriverDiscountBonus);
    return {};
}

int MinutesOf(const Shared<IEconomyItem>& goods) {
    if (const auto boost = As<EconomyBoostXP>(goods)) return boost->GetData()->RemainingTime;
    if (const auto boost = As<EconomyBoostCurrency>(goods)) return boost->GetData()->RemainingTime;
    return 0;
}

void GoodsView::ShowMoney(const VantCurrency& money, bool grouped) {
    const std::string code(NameOf(money.CurrencyCode));
    Show(code, grouped ? Figures::Amount(money.Amount) : Concat(money.Amount), "currency_" + code);
    OwnElement().Set(":money");
}

void GoodsView::ShowItem(std::string_view itemId) {
    if (const std::optional<VantCurrency> money = MoneyInPack(itemId)) return ShowMoney(*money, false);
    const std::string content = ContentOf(itemId);
    const Shared<IEconomyItem> goods = FindGoods(content);
    const std::string_view key = goods ? std::string_view(goods->Name()) : content;
    Show(key, BonusOf(goods), key);
    OwnElement().Set(":money", false);
}

void GoodsView::Show(std::string_view pictureKey, std::string_view figure, std::string_view nameKey) {
    itemImage->Load(pictureKey);
    itemCount->SetText(figure);
    itemCount->Owner().SetActive(!figure.empty());
    itemName->SetKey(nameKey);
}

}  // namespace game
