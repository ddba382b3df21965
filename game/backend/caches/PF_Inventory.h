// Everything that the player owns outside the company, and their money. Loaded once; replies then patch it.
#pragma once

#include "game/backend/PlayFabManager.h"
#include "records/calls/TruckCalls.h"
#include "records/calls/Wire.h"
#include "records/player/Inventory.h"

namespace records {
enum class CharacterBoostType;
}  // namespace records

namespace game {

class PF_Inventory final : public BackendService {
public:
    void Init();

    /// Replaces all three balances; a currency that is left out becomes 0. No balances at all change nothing.
    void MapVirtualCurrency(const Map<int>& balances);
    /// Raises PlayFab.OnVirtualCurrencyChanged.
    void AnnounceBalances();
    void AnnounceBalancesIfChanged();

    /// `owned` is all that the player has.
    void Replace(const List<wire::ItemInstance>& owned);
    /// Appends the items of the classes that are kept here.
    void MapInventory(const List<wire::ItemInstance>& inventoryList);
    void MapInventoryGranted(const List<wire::AdItem>& grantedItemList);
    /// Takes a truck's new data and the parts that come with it. Nothing happens for an unknown truck.
    void InventoryTruckDataResponse(TruckDataResponse& response);
    /// The same for a truck that may be new.
    void AddTruck(const String& itemId, const String& name, TruckDataResponse& response);

    bool Holds(std::string_view instanceId);
    /// These two give null if there is none.
    Shared<InventoryTruck> SelectedTruck() const;
    Shared<InventoryPart> FittedPart(const InventoryTruck& truck, PartSlot slot);
    static bool MayDriveIn(RegionType region, std::string_view truckItemId);
    /// The share that the player's character adds or spares; 0 without that skill.
    float CharacterBonus(CharacterBoostType skill) const;

    const Shared<InventoryVirtualCurrency> virtualCurrency = New<InventoryVirtualCurrency>();

    std::vector<Shared<InventoryCharacter>> characterList;
    std::vector<Shared<InventoryTruck>> truckList;

    std::vector<Shared<InventoryPaint>> paintList;
    std::vector<Shared<InventoryRimFrontLine>> rimFrontLineList;
    std::vector<Shared<InventoryRimFrontCover>> rimFrontCoverList;
    std::vector<Shared<InventoryRimFrontHub>> rimFrontHubList;
    std::vector<Shared<InventoryRimFrontNut>> rimFrontNutList;
    std::vector<Shared<InventoryRimBackLine>> rimBackLineList;
    std::vector<Shared<InventoryRimBackCover>> rimBackCoverList;
    std::vector<Shared<InventoryRimBackHub>> rimBackHubList;
    std::vector<Shared<InventoryRimBackNut>> rimBackNutList;
    std::vector<Shared<InventoryAccessoryConsole>> accessoryConsoleList;
    std::vector<Shared<InventoryAccessoryWindow>> accessoryWindowList;
    std::vector<Shared<InventoryAccessoryLeftWindow>> accessoryLeftWindowList;
    std::vector<Shared<InventoryAccessoryWindshield>> accessoryWindshieldList;
    std::vector<Shared<InventoryAccessoryFan>> accessoryFanList;
    std::vector<Shared<InventoryAccessoryEmoji>> accessoryEmojiList;
    std::vector<Shared<InventoryBarHigh>> barHighList;
    std::vector<Shared<InventoryBarBull>> barBullList;
    std::vector<Shared<InventoryBarLow>> barLowList;
    std::vector<Shared<InventoryBarMulti>> barMultiList;
    std::vector<Shared<InventoryBarVisor>> barVisorList;
    std::vector<Shared<InventoryWindowTint>> windowTintList;
    std::vector<Shared<InventoryVinyl>> vinylList;
    std::vector<Shared<InventoryHorn>> hornList;
    std::vector<Shared<InventoryYellowLight>> yellowLightList;
    std::vector<Shared<InventoryBodyKit>> bodyKitList;
    template <class = void>
    auto Slots() {
        return std::tie(paintList, rimFrontLineList, rimFrontCoverList, rimFrontHubList, rimFrontNutList,
                        rimBackLineList, rimBackCoverList, rimBackHubList, rimBackNutList, accessoryConsoleList,
                        accessoryWindowList, accessoryLeftWindowList, accessoryWindshieldList, accessoryFanList,
                        accessoryEmojiList, barHighList, barBullList, barLowList, barMultiList, barVisorList,
                        windowTintList, vinylList, hornList, yellowLightList, bodyKitList);
    }

    std::vector<Shared<InventoryBoostXP>> boostXPList;
    std::vector<Shared<InventoryBoostCurrency>> boostCurrencyList;
    std::vector<Shared<InventoryBoostRepairKit>> boostRepairKitList;
    std::vector<Shared<InventoryBoostDriverDiscount>> boostDriverDiscountList;
    std::vector<Shared<InventoryExperiencePoint>> experiencePointList;
    std::vector<Shared<InventoryRegionTicket>> regionTicketList;
    std::vector<Shared<InventoryLuckySpin>> luckySpinList;
    std::vector<Shared<InventoryBoostNoAds>> inventoryBoostNoAdsList;
    std::vector<Shared<InventoryBoostResetTalent>> inventoryBoostResetTalentList;
    std::vector<Shared<InventorySpecialOffer>> inventorySpecialOfferList;
    std::vector<Shared<InventoryProPack>> inventoryProPackList;

private:
    void ForEachList(const auto& visit);
    void MapItem(const wire::ItemInstance& item);
    /// Has the first truck repaired whose default parts were never made.
    void TruckControl();

    bool balancesAreNews = false;
};

}  // namespace game
