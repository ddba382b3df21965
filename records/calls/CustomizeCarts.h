// The two carts of the customization shop: parts to buy, and owned parts to fit. They never leave the client.
#pragma once

#include "records/calls/CustomizeCalls.h"
#include "records/catalogue/CatalogueParts.h"
#include "records/player/InventoryParts.h"

namespace records {

template <class T>
struct CustomizePurchaseShopRimData {
    Shared<T> economyItem;
    String ColorHexCode;
};

template <class T>
struct CustomizePurchaseShopEconomyBarData {
    Shared<T> economyItem;
};

using CustomizePurchaseShopWindowTintData = CustomizePurchaseShopRimData<EconomyItem<EconomyWindowTint>>;
template <class T>
using CustomizePurchaseShopEconomyYellowLightData = CustomizePurchaseShopEconomyBarData<T>;
template <class T>
using CustomizePurchaseShopEconomyBodyKitData = CustomizePurchaseShopEconomyBarData<T>;

template <class T>
struct CustomizeInventoryShopRimData {
    Shared<T> inventoryItem;
    String ColorHexCode;
};

template <class T>
struct CustomizeInventoryShopBarData {
    Shared<T> inventoryItem;
};

using CustomizeInventoryShopWindowTintData = CustomizeInventoryShopRimData<InventoryWindowTint>;
template <class T>
using CustomizeInventoryShopYellowLightData = CustomizeInventoryShopBarData<T>;
template <class T>
using CustomizeInventoryShopBodyKitData = CustomizeInventoryShopBarData<T>;

/// The store entry or owned part in a cart's line, whether the slot wraps it or not.
template <class Line>
const auto& CartItem(const Shared<Line>& line) {
    if constexpr (requires { line->economyItem; }) {
        return line->economyItem;
    } else if constexpr (requires { line->inventoryItem; }) {
        return line->inventoryItem;
    } else {
        return line;
    }
}

struct CustomizePurchaseShop {
    std::vector<Shared<EconomyItem<EconomyPaint>>> paintList;
    std::vector<Shared<CustomizePurchaseShopRimData<EconomyItem<EconomyRimFrontLine>>>> rimFrontLineList;
    std::vector<Shared<CustomizePurchaseShopRimData<EconomyItem<EconomyRimFrontCover>>>> rimFrontCoverList;
    std::vector<Shared<CustomizePurchaseShopRimData<EconomyItem<EconomyRimFrontHub>>>> rimFrontHubList;
    std::vector<Shared<CustomizePurchaseShopRimData<EconomyItem<EconomyRimFrontNut>>>> rimFrontNutList;
    std::vector<Shared<CustomizePurchaseShopRimData<EconomyItem<EconomyRimBackLine>>>> rimBackLineList;
    std::vector<Shared<CustomizePurchaseShopRimData<EconomyItem<EconomyRimBackCover>>>> rimBackCoverList;
    std::vector<Shared<CustomizePurchaseShopRimData<EconomyItem<EconomyRimBackHub>>>> rimBackHubList;
    std::vector<Shared<CustomizePurchaseShopRimData<EconomyItem<EconomyRimBackNut>>>> rimBackNutList;
    std::vector<Shared<EconomyItem<EconomyAccessoryConsole>>> accessoryConsoleList;
    std::vector<Shared<EconomyItem<EconomyAccessoryWindow>>> accessoryWindowList;
    std::vector<Shared<EconomyItem<EconomyAccessoryLeftWindow>>> accessoryLeftWindowList;
    std::vector<Shared<EconomyItem<EconomyAccessoryWindshield>>> accessoryWindshieldList;
    std::vector<Shared<EconomyItem<EconomyAccessoryFan>>> accessoryFanList;
    std::vector<Shared<EconomyItem<EconomyAccessoryEmoji>>> accessoryEmojiList;
    std::vector<Shared<CustomizePurchaseShopEconomyBarData<EconomyItem<EconomyBarBull>>>> barBullList;
    std::vector<Shared<CustomizePurchaseShopEconomyBarData<EconomyItem<EconomyBarHigh>>>> barHighList;
    std::vector<Shared<CustomizePurchaseShopEconomyBarData<EconomyItem<EconomyBarLow>>>> barLowList;
    std::vector<Shared<CustomizePurchaseShopEconomyBarData<EconomyItem<EconomyBarMulti>>>> barMultiList;
    std::vector<Shared<CustomizePurchaseShopEconomyBarData<EconomyItem<EconomyBarVisor>>>> barVisorList;
    std::vector<Shared<CustomizePurchaseShopWindowTintData>> windowTintList;
    std::vector<Shared<EconomyItem<EconomyVinyl>>> vinylList;
    std::vector<Shared<EconomyItem<EconomyHorn>>> hornList;
    std::vector<Shared<CustomizePurchaseShopEconomyYellowLightData<EconomyItem<EconomyYellowLight>>>> yellowLightList;
    std::vector<Shared<CustomizePurchaseShopEconomyBodyKitData<EconomyItem<EconomyBodyKit>>>> bodyKitList;

    template <class = void>
    auto Slots() {
        return std::tie(paintList, rimFrontLineList, rimFrontCoverList, rimFrontHubList, rimFrontNutList,
                        rimBackLineList, rimBackCoverList, rimBackHubList, rimBackNutList, accessoryConsoleList,
                        accessoryWindowList, accessoryLeftWindowList, accessoryWindshieldList, accessoryFanList,
                        accessoryEmojiList, barHighList, barBullList, barLowList, barMultiList, barVisorList,
                        windowTintList, vinylList, hornList, yellowLightList, bodyKitList);
    }
    bool IsEmpty();
    void Clear();
    /// Leaves out what is priced in real money: the app store sells that.
    Shared<CustomizeDataRequest> ToRequest();
};

struct CustomizeInventoryShop {
    std::vector<Shared<InventoryPaint>> paintList;
    std::vector<Shared<CustomizeInventoryShopRimData<InventoryRimFrontLine>>> rimFrontLineList;
    std::vector<Shared<CustomizeInventoryShopRimData<InventoryRimFrontCover>>> rimFrontCoverList;
    std::vector<Shared<CustomizeInventoryShopRimData<InventoryRimFrontHub>>> rimFrontHubList;
    std::vector<Shared<CustomizeInventoryShopRimData<InventoryRimFrontNut>>> rimFrontNutList;
    std::vector<Shared<CustomizeInventoryShopRimData<InventoryRimBackLine>>> rimBackLineList;
    std::vector<Shared<CustomizeInventoryShopRimData<InventoryRimBackCover>>> rimBackCoverList;
    std::vector<Shared<CustomizeInventoryShopRimData<InventoryRimBackHub>>> rimBackHubList;
    std::vector<Shared<CustomizeInventoryShopRimData<InventoryRimBackNut>>> rimBackNutList;
    std::vector<Shared<InventoryAccessoryConsole>> accessoryConsoleList;
    std::vector<Shared<InventoryAccessoryWindow>> accessoryWindowList;
    std::vector<Shared<InventoryAccessoryLeftWindow>> accessoryLeftWindowList;
    std::vector<Shared<InventoryAccessoryWindshield>> accessoryWindshieldList;
    std::vector<Shared<InventoryAccessoryFan>> accessoryFanList;
    std::vector<Shared<InventoryAccessoryEmoji>> accessoryEmojiList;
    std::vector<Shared<CustomizeInventoryShopBarData<InventoryBarBull>>> barBullList;
    std::vector<Shared<CustomizeInventoryShopBarData<InventoryBarHigh>>> barHighList;
    std::vector<Shared<CustomizeInventoryShopBarData<InventoryBarLow>>> barLowList;
    std::vector<Shared<CustomizeInventoryShopBarData<InventoryBarMulti>>> barMultiList;
    std::vector<Shared<CustomizeInventoryShopBarData<InventoryBarVisor>>> barVisorList;
    std::vector<Shared<CustomizeInventoryShopWindowTintData>> windowTintList;
    std::vector<Shared<InventoryVinyl>> vinylList;
    std::vector<Shared<InventoryHorn>> hornList;
    std::vector<Shared<CustomizeInventoryShopYellowLightData<InventoryYellowLight>>> yellowLightList;
    std::vector<Shared<CustomizeInventoryShopBodyKitData<InventoryBodyKit>>> bodyKitList;

    template <class = void>
    auto Slots() {
        return std::tie(paintList, rimFrontLineList, rimFrontCoverList, rimFrontHubList, rimFrontNutList,
                        rimBackLineList, rimBackCoverList, rimBackHubList, rimBackNutList, accessoryConsoleList,
                        accessoryWindowList, accessoryLeftWindowList, accessoryWindshieldList, accessoryFanList,
                        accessoryEmojiList, barHighList, barBullList, barLowList, barMultiList, barVisorList,
                        windowTintList, vinylList, hornList, yellowLightList, bodyKitList);
    }
    bool IsEmpty();
    void Clear();
    Shared<CustomizeInventoryDataRequest> ToRequest();
};

}  // namespace records
