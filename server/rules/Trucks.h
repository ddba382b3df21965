// The player's own trucks: their parts, their upgrades and their tanks.
#pragma once

#include "records/calls/CustomizeCalls.h"
#include "records/calls/TruckCalls.h"
#include "server/rules/Call.h"

namespace server {

/// Default parts, a full tank, no dirt.
void EquipNewTruck(Call& call, Owned& truck);
/// Grants a part and fits it. An empty colour is the item's own.
void FitNewPart(Call& call, Owned& truck, const Goods& part, std::string_view colour = "");
int TankSize(const Content& content, const Owned& truck);
/// The truck's data, and those of its fitted parts that the client has not heard of.
TruckDataResponse TruckReply(Call& call, const Owned& truck);

/// False for the second of two taps on a button that buys a level, which is to change nothing.
bool IsFirstTap(Call& call, std::string_view button, const Owned& item);
/// For own and company trucks.
void BuyNextLevel(Call& call, const Owned& truck, UpgradeLevels& levels, UpgradeType part,
                  const std::optional<VantCurrency>& price);

TruckDataResponse OnTruckPurchased(Call& call, const TruckDataDefaultRequest& request);
TruckDataResponse UpgradeTruck(Call& call, const OwnedItemRequest& request, UpgradeType part);
TruckDataControlResponse ControlTruckData(Call& call, const TruckDataControlRequest& request);
TruckDataResponse BuyParts(Call& call, const TruckCustomizeBuyShopListDataRequest& request);
TruckDataResponse SelectParts(Call& call, const TruckCustomizeInventoryShopListDataRequest& request);

}  // namespace server
