#include "server/rules/Grants.h"

#include "records/player/CustomData.h"
#include "records/rules/Fines.h"
#include "records/rules/Needs.h"
#include "server/rules/Company.h"
#include "server/rules/Trucks.h"

namespace server {

using namespace std::chrono;

namespace {

constexpr int SpinsInPack = 10;

/// The same boost again runs on after the present one.
void StartBoost(Call& call, Owned& boost, int runningMinutes) {
    DateTime start = call.now;
    for (const Owned* other : call.player.Items(boost.itemClass))
        if (other->ItemId() == boost.ItemId() && (*other)->Expiration)
            start = std::max<DateTime>(start, *(*other)->Expiration);
    boost.Edit().Expiration = start + minutes(runningMinutes);
}

void WriteStartingData(Call& call, Owned& item, const Goods& goods) {
    switch (item.itemClass) {
        case ItemClass::Truck: return EquipNewTruck(call, item);
        case ItemClass::Part:  // for the truck that stands in the workshop
            return custom::Write(item.Edit().CustomData, "Truck", call.player.general->SelectedTruckInstanceId);
        case ItemClass::CompanyDriver: {
            InventoryCompanyDriverData driver;
            driver.DriverStatus = DriverStatus::FREE;
            return item.Keep(driver);
        }
        case ItemClass::CompanyOffice: {
            InventoryCompanyOfficeData office;
            office.OfficeLevel = 1;
            return item.Keep(office);
        }
        case ItemClass::CompanyTruck: {
            InventoryCompanyTruckData truck;
            truck.OfficeInstanceId = "";
            return item.Keep(truck);
        }
        case ItemClass::RegionTicket: return SetRegion(item, goods);
        case ItemClass::LuckyWheelSpin: return SetSpins(item, item->RemainingUses.value_or(0) + SpinsInPack);
        case ItemClass::BoostXP: return StartBoost(call, item, goods.Data<EconomyBoostXPData>().RemainingTime);
        case ItemClass::BoostCurrency:
            return StartBoost(call, item, goods.Data<EconomyBoostCurrencyData>().RemainingTime);
        case ItemClass::BoostRepairKit: item.Edit().RemainingUses = UsesOfRepairKit; return;
        case ItemClass::BoostDriverDiscount: item.Edit().RemainingUses = 1; return;
        default: return;
    }
}

bool IsKeptAsProof(const Goods& bundle) {
    return bundle.itemClass == ItemClass::ProPack || bundle.itemClass == ItemClass::SpecialOffer;
}

float* NeedMetBy(const Owned& item, Player& player) {
    const std::optional<DriverNeed> need = ParseEnum<DriverNeed>(NameOf(item.itemClass));
    return need ? &(player.game.Edit().*NeedRules[*need].level) : nullptr;
}

void DescribeBoost(const Owned& item, ItemClass itemClass, auto& part, Shared<InventoryBoostData>& data) {
    if (item.itemClass != itemClass) return;
    part.boostItemId = item.ItemId();
    part.boostItemInstanceId = item.Id();
    part.boostDisplayName = item->DisplayName;
    data->RemainingUses = item->RemainingUses;
    if (item->Expiration) data->Expiration = VantTimeData::From(*item->Expiration);
}

}  // namespace

const wire::CatalogItem* CallingPlayer::FindGoods(std::string_view itemId) const {
    return call.content.FindGoods(itemId);
}

std::vector<std::string_view> CallingPlayer::Owned(std::string_view itemClass) const {
    std::vector<std::string_view> ids;
    for (const server::Owned* item : call.player.Items(ClassNamed(itemClass))) ids.push_back(item->ItemId());
    return ids;
}

const ProfileTalent& CallingPlayer::Talents() const { return *call.player.talents; }

Owned& GrantItem(Call& call, const Goods& goods) {
    // The wheel screen knows of one stack of spins only.
    Owned* stack = goods.itemClass == ItemClass::LuckyWheelSpin ? call.player.FindItem(goods.ItemId) : nullptr;
    Owned& item = stack ? *stack : call.player.Add(goods, call.directory.NewInstanceId());
    WriteStartingData(call, item, goods);
    return item;
}

std::vector<Owned*> Grant(Call& call, const Goods& goods, std::optional<VantCurrency> insteadOfOwned) {
    std::vector<Owned*> granted;
    const auto grantPiece = [&](const Goods& piece) {
        if (insteadOfOwned && HasAlready(CallingPlayer(call), piece)) return call.player.Credit(*insteadOfOwned);
        granted.push_back(&GrantItem(call, piece));
    };
    if (!goods.Bundle) return grantPiece(goods), granted;

    for (const String& id : goods.Bundle->Items) {
        const Goods& piece = call.content.GoodsOf(id);
        if (goods.itemClass != ItemClass::ProPack || !HasAlready(CallingPlayer(call), piece)) grantPiece(piece);
    }
    for (const wire::Price& money : goods.Bundle->Currencies) call.player.Credit(ToCurrency(money));
    // An offer bought twice was made up for through its truck.
    if (IsKeptAsProof(goods) && (goods.itemClass == ItemClass::ProPack || !HasAlready(CallingPlayer(call), goods)))
        grantPiece(goods);
    return granted;
}

List<wire::ItemInstance> HandOver(Call& call, const std::vector<Owned*>& granted) {
    List<wire::ItemInstance> instances;
    for (const Owned* item : granted) {
        instances.push_back(**item);
        if (float* need = NeedMetBy(*item, call.player)) {
            *need = 0;
            call.player.Remove(*item);
        }
    }
    return instances;
}

void Describe(Call& call, Owned& item, GrantedTruck& part) {
    if (item.itemClass == ItemClass::Truck) part = {item->DisplayName, item.ItemId(), Share(TruckReply(call, item))};
}

void Describe(Call& call, Owned& item, GrantedDriver& part) {
    if (item.itemClass == ItemClass::CompanyDriver)
        part = {item->DisplayName, item.ItemId(), Share(DriverReply(call, item))};
}

void Describe(Call&, Owned& item, GrantedBoostXP& part) {
    DescribeBoost(item, ItemClass::BoostXP, part, part.InventoryBoostXpData);
}

void Describe(Call&, Owned& item, GrantedBoostCurrency& part) {
    DescribeBoost(item, ItemClass::BoostCurrency, part, part.InventoryBoostCurrencyData);
}

void Describe(Call&, Owned& item, GrantedBoostRepairKit& part) {
    DescribeBoost(item, ItemClass::BoostRepairKit, part, part.InventoryBoostRepairKitData);
}

void Describe(Call&, Owned& item, GrantedBoostDriverDiscount& part) {
    DescribeBoost(item, ItemClass::BoostDriverDiscount, part, part.InventoryBoostDriverDiscountData);
}

bool UseUp(Call& call, const String& instanceId, ItemClass itemClass) {
    const std::string key = Concat("used ", NameOf(itemClass), " ", instanceId);
    if (call.player.receipts.Find(key)) return false;
    call.player.Remove(call.player.Own(instanceId, itemClass));
    call.NoteDone(key);
    return true;
}

void SetSpins(Owned& stack, int spins) {
    stack.Edit().RemainingUses = spins;
    custom::Write(stack.Edit().CustomData, "RemainingCount", spins);
}

void SetRegion(Owned& ticket, const Goods& goods) {
    custom::Write(ticket.Edit().CustomData, "RegionType", goods.Data<EconomyRegionTicketData>().RegionType);
}

void UseOnce(Player& player, Owned& item) {
    item.Edit().RemainingUses = item->RemainingUses.value_or(1) - 1;
    if (item->RemainingUses <= 0) player.Remove(item);
}

void RemoveStaleBoosts(Call& call) {
    for (const ItemClass timed : {ItemClass::BoostXP, ItemClass::BoostCurrency})
        for (const Owned* boost : call.player.Items(timed))
            if ((*boost)->Expiration && call.now >= *(*boost)->Expiration + days(1)) call.player.Remove(*boost);
}

}  // namespace server
