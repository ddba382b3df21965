#include "game/backend/caches/PF_Inventory.h"

#include "game/backend/caches/OwnedItems.h"
#include "game/backend/caches/PF_Profile.h"
#include "game/backend/wire/BackendClient.h"
#include "game/core/events/PlayFab.h"
#include "game/economy/PF_Economy.h"
#include "records/calls/Calls.h"
#include "records/rules/CompanyRules.h"

namespace game {

using namespace Vant::Events;

namespace {

// These come from an ad all the same, and are in the inventory from the next start.
constexpr std::string_view ClassesNotTakenFromAds[] = {"BoostNoAds", "BoostResetTalent", "SpecialOffer", "ProPack"};

Shared<VantTimeData> ExpirationOf(const wire::ItemInstance& item) {
    return item.Expiration ? VantTimeData::From(*item.Expiration) : New<VantTimeData>();
}

// A reply names a part that is already owned when it was fitted anew, perhaps in another colour.
template <class Part>
void AddOrRenew(std::vector<Shared<Part>>& owned, const Shared<Part>& part) {
    if (const Shared<Part> known = FindInstance(owned, part->ItemInstanceId)) {
        *known = *part;
    } else {
        owned.push_back(part);
    }
}

}  // namespace

void PF_Inventory::ForEachList(const auto& visit) {
    const auto others =
        std::tie(characterList, truckList, boostXPList, boostCurrencyList, boostRepairKitList, boostDriverDiscountList,
                 experiencePointList, regionTicketList, luckySpinList, inventoryBoostNoAdsList,
                 inventoryBoostResetTalentList, inventorySpecialOfferList, inventoryProPackList);
    std::apply([&](auto&... lists) { (visit(lists), ...); }, std::tuple_cat(Slots(), others));
}

bool PF_Inventory::Holds(std::string_view instanceId) {
    bool found = false;
    ForEachList([&](const auto& list) { found = found || FindInstance(list, instanceId); });
    return found;
}

void PF_Inventory::Init() {
    initialized = false;
    Backend().Call<wire::ItemsReply>(calls::GetInventory, AskedBy::Game, wire::Nothing(),
                                     [this](wire::ItemsReply& reply) {
                                         MapVirtualCurrency(reply.inventoryVirtualCurrency);
                                         balancesAreNews = false;
                                         Replace(reply.Items);
                                         initialized = true;
                                     });
}

void PF_Inventory::Replace(const List<wire::ItemInstance>& owned) {
    const auto trucks = truckList;
    ForEachList([](auto& list) { list.clear(); });
    MapInventory(owned);
    KeepKnown(truckList, trucks);
    TruckControl();
}

void PF_Inventory::MapVirtualCurrency(const Map<int>& balances) {
    if (balances.empty()) return;
    const InventoryVirtualCurrency fresh{balances.Get("CM"), balances.Get("DM"), balances.Get("TC")};
    balancesAreNews |= std::exchange(*virtualCurrency, fresh) != fresh;
}

void PF_Inventory::AnnounceBalances() {
    balancesAreNews = false;
    PlayFab::OnVirtualCurrencyChanged.Raise();
}

void PF_Inventory::AnnounceBalancesIfChanged() {
    if (balancesAreNews) AnnounceBalances();
}

void PF_Inventory::MapInventory(const List<wire::ItemInstance>& inventoryList) {
    MapEach(inventoryList, [this](const wire::ItemInstance& item) { MapItem(item); });
}

void PF_Inventory::MapInventoryGranted(const List<wire::AdItem>& grantedItemList) {
    List<wire::ItemInstance> items = GetPfEconomy().AsInstances(grantedItemList);
    std::erase_if(items, [](const wire::ItemInstance& item) {
        return std::ranges::count(ClassesNotTakenFromAds, item.ItemClass.Str()) > 0;
    });
    MapInventory(items);
}

void PF_Inventory::MapItem(const wire::ItemInstance& item) {
    const std::string& kind = item.ItemClass.Str();
    if (kind == "Character") return characterList.push_back(New<InventoryCharacter>(item.ItemId, item.ItemInstanceId));
    if (kind == "Truck") return Append(truckList, item, item.CustomData);
    if (kind == "BoostXP") return Append(boostXPList, item, item.RemainingUses, ExpirationOf(item));
    if (kind == "BoostCurrency") return Append(boostCurrencyList, item, item.RemainingUses, ExpirationOf(item));
    if (kind == "BoostRepairKit") return Append(boostRepairKitList, item, item.RemainingUses, ExpirationOf(item));
    if (kind == "BoostDriverDiscount") return Append(boostDriverDiscountList, item, item.CustomData);
    if (kind == "ExperiencePoint") return Append(experiencePointList, item, item.CustomData);
    if (kind == "BoostNoAds") return Append(inventoryBoostNoAdsList, item);
    if (kind == "BoostResetTalent") return Append(inventoryBoostResetTalentList, item);
    if (kind == "RegionTicket") return Append(regionTicketList, item, item.CustomData);
    if (kind == "SpecialOffer") return Append(inventorySpecialOfferList, item);
    if (kind == "ProPack") return Append(inventoryProPackList, item);
    if (kind == "LuckyWheelSpin") {  // bought spins join the stack that is there
        return AddOrRenew(luckySpinList,
                          New<InventoryLuckySpin>(item.ItemId, item.ItemInstanceId, item.DisplayName, item.CustomData));
    }
    ForEachSlot(
        [&](PartSlot slot, auto& owned) {
            if (kind == NameOf(slot)) Append(owned, item, item.CustomData);
        },
        *this);
}

void PF_Inventory::InventoryTruckDataResponse(TruckDataResponse& response) {
    if (!Patch(truckList, response.ItemInstanceId, &InventoryTruck::inventoryTruckData, response.inventoryTruckData))
        return;
    ForEachSlot(
        [](PartSlot, auto& owned, const auto& part) {
            if (part) AddOrRenew(owned, part);
        },
        *this, response);
}

void PF_Inventory::AddTruck(const String& itemId, const String& name, TruckDataResponse& response) {
    AddIfMissing(truckList, itemId, response.ItemInstanceId, name);
    InventoryTruckDataResponse(response);
}

// The truck stays in the list meanwhile, so that a failed repair doesn't take it from the player.
void PF_Inventory::TruckControl() {
    const auto bare = FirstWhere(truckList, [](const InventoryTruck& truck) {
        const InventoryTruckData& data = *truck.inventoryTruckData;
        return data.PaintInstanceId.IsNullOrEmpty() && data.RimFrontLineInstanceId.IsNullOrEmpty();
    });
    if (bare) PlayFab::TruckDataControl.Raise(bare->ItemInstanceId.Str());
}

Shared<InventoryTruck> PF_Inventory::SelectedTruck() const {
    return FindInstance(truckList, GetPfProfile().profileGeneral->SelectedTruckInstanceId);
}

bool PF_Inventory::MayDriveIn(RegionType region, std::string_view truckItemId) {
    const Shared<EconomyTruck> model = FindItem(GetPfEconomy().truckList, truckItemId);
    return model && IsBuiltFor(*model->economyTruckData, region);
}

Shared<InventoryPart> PF_Inventory::FittedPart(const InventoryTruck& truck, PartSlot slot) {
    Shared<InventoryPart> found;
    ForEachSlot(
        [&](PartSlot candidate, auto& owned, const String& fitted) {
            if (candidate == slot) found = FindInstance(owned, fitted);
        },
        *this, *truck.inventoryTruckData);
    return found;
}

float PF_Inventory::CharacterBonus(CharacterBoostType skill) const {
    const auto owned = FindInstance(characterList, GetPfProfile().profileGeneral->CharacterId);
    if (!owned) return 0;
    auto character = FindItem(GetPfEconomy().characterList, owned->ItemId);
    if (!character) character = FindItem(GetPfEconomy().characterCreateList, owned->ItemId);
    if (!character) return 0;
    const auto found = FirstWhere(character->economyCharacterData->skillList,
                                  [skill](const CharacterSkill& each) { return each.BoostType == skill; });
    return found ? found->Value : 0;
}

}  // namespace game
