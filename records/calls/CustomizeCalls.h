// The requests that buy and fit parts. Both are answered with a TruckDataResponse.
#pragma once

#include "records/Values.h"
#include "records/catalogue/PartSlot.h"

namespace records {

/// Of paint and vinyl only one can be seen.
constexpr std::optional<PartSlot> RivalOf(PartSlot slot) {
    if (slot == PartSlot::Paint) return PartSlot::Vinyl;
    if (slot == PartSlot::Vinyl) return PartSlot::Paint;
    return {};
}

/// One part to buy or to fit. Each kind of line sends only some of these fields.
struct CustomizeLine {
    String ItemId;
    String ItemInstanceId;
    String ColorHexCode;
    Shared<records::VantCurrency> VantCurrency;
};

struct CustomizePaintData : CustomizeLine {
    FIELDS(CustomizePaintData, ItemId, VantCurrency)
};

struct CustomizeRimData : CustomizeLine {
    FIELDS(CustomizeRimData, ItemId, ColorHexCode, VantCurrency)
};

struct CustomizeBarData : CustomizeLine {
    CustomizeBarData() : CustomizeLine{"", "", String(), New<records::VantCurrency>()} {}
    FIELDS(CustomizeBarData, ItemId, ItemInstanceId, VantCurrency)
};

struct CustomizeYellowLightData : CustomizeLine {
    FIELDS(CustomizeYellowLightData, ItemInstanceId, ItemId, VantCurrency)
};

struct CustomizeBodyKitData : CustomizeLine {
    FIELDS(CustomizeBodyKitData, ItemId, ItemInstanceId, VantCurrency)
};

using CustomizeAccessoryData = CustomizePaintData;
using CustomizeVinylData = CustomizePaintData;
using CustomizeHornData = CustomizePaintData;
using CustomizeWindowTintData = CustomizeRimData;

struct CustomizeInventoryPaintData : CustomizeLine {
    FIELDS(CustomizeInventoryPaintData, ItemInstanceId)
};

struct CustomizeInventoryRimData : CustomizeLine {
    FIELDS(CustomizeInventoryRimData, ItemInstanceId, ColorHexCode)
};

using CustomizeInventoryAccessoryData = CustomizeInventoryPaintData;
using CustomizeInventoryBarData = CustomizeInventoryPaintData;
using CustomizeInventoryVinylData = CustomizeInventoryPaintData;
using CustomizeInventoryHornData = CustomizeInventoryPaintData;
using CustomizeInventoryYellowLightData = CustomizeInventoryPaintData;
using CustomizeInventoryBodyKitData = CustomizeInventoryPaintData;
using CustomizeInventoryWindowTintData = CustomizeInventoryRimData;

/// Parts to buy and fit. The irregular names are the backend's keys.
struct CustomizeDataRequest {
    List<Shared<CustomizePaintData>> paintList;
    List<Shared<CustomizeRimData>> rimFrontLineList;
    List<Shared<CustomizeRimData>> rimFrontCoverList;
    List<Shared<CustomizeRimData>> rimFrontHubList;
    List<Shared<CustomizeRimData>> rimFrontNutList;
    List<Shared<CustomizeRimData>> rimBackLineList;
    List<Shared<CustomizeRimData>> rimBackCoverList;
    List<Shared<CustomizeRimData>> rimBackHubList;
    List<Shared<CustomizeRimData>> rimBackNutList;
    List<Shared<CustomizeAccessoryData>> accessoryConsoleList;
    List<Shared<CustomizeAccessoryData>> accessoryWindowList;
    List<Shared<CustomizeAccessoryData>> accessoryLeftwindow;
    List<Shared<CustomizeAccessoryData>> accessoryWindshield;
    List<Shared<CustomizeAccessoryData>> accessoryFan;
    List<Shared<CustomizeAccessoryData>> accessoryEmoji;
    List<Shared<CustomizeBarData>> barHighList;
    List<Shared<CustomizeBarData>> barBullList;
    List<Shared<CustomizeBarData>> barLowList;
    List<Shared<CustomizeBarData>> barMultiList;
    List<Shared<CustomizeBarData>> barVisorList;
    List<Shared<CustomizeWindowTintData>> windowTintList;
    List<Shared<CustomizeVinylData>> vinylList;
    List<Shared<CustomizeHornData>> hornList;
    List<Shared<CustomizeYellowLightData>> yellowLightList;
    List<Shared<CustomizeBodyKitData>> bodyKitList;
    FIELDS(CustomizeDataRequest, paintList, rimFrontLineList, rimFrontCoverList, rimFrontHubList, rimFrontNutList,
           rimBackLineList, rimBackCoverList, rimBackHubList, rimBackNutList, accessoryConsoleList, accessoryWindowList,
           accessoryLeftwindow, accessoryWindshield, accessoryFan, accessoryEmoji, barHighList, barBullList, barLowList,
           barMultiList, barVisorList, windowTintList, vinylList, hornList, yellowLightList, bodyKitList)

    template <class = void>
    auto Slots() {
        return std::tie(paintList, rimFrontLineList, rimFrontCoverList, rimFrontHubList, rimFrontNutList,
                        rimBackLineList, rimBackCoverList, rimBackHubList, rimBackNutList, accessoryConsoleList,
                        accessoryWindowList, accessoryLeftwindow, accessoryWindshield, accessoryFan, accessoryEmoji,
                        barHighList, barBullList, barLowList, barMultiList, barVisorList, windowTintList, vinylList,
                        hornList, yellowLightList, bodyKitList);
    }
};

/// Owned parts to fit.
struct CustomizeInventoryDataRequest {
    List<Shared<CustomizeInventoryPaintData>> paintList;
    List<Shared<CustomizeInventoryRimData>> rimFrontLineList;
    List<Shared<CustomizeInventoryRimData>> rimFrontCoverList;
    List<Shared<CustomizeInventoryRimData>> rimFrontHubList;
    List<Shared<CustomizeInventoryRimData>> rimFrontNutList;
    List<Shared<CustomizeInventoryRimData>> rimBackLineList;
    List<Shared<CustomizeInventoryRimData>> rimBackCoverList;
    List<Shared<CustomizeInventoryRimData>> rimBackHubList;
    List<Shared<CustomizeInventoryRimData>> rimBackNutList;
    List<Shared<CustomizeInventoryAccessoryData>> accessoryConsoleList;
    List<Shared<CustomizeInventoryAccessoryData>> accessoryWindowList;
    List<Shared<CustomizeInventoryAccessoryData>> accessoryLeftWindowList;
    List<Shared<CustomizeInventoryAccessoryData>> accessoryWindshieldList;
    List<Shared<CustomizeInventoryAccessoryData>> accessoryFanList;
    List<Shared<CustomizeInventoryAccessoryData>> accessoryEmojiList;
    List<Shared<CustomizeInventoryBarData>> barHighList;
    List<Shared<CustomizeInventoryBarData>> barBullList;
    List<Shared<CustomizeInventoryBarData>> barLowList;
    List<Shared<CustomizeInventoryBarData>> barMultiList;
    List<Shared<CustomizeInventoryBarData>> barVisorList;
    List<Shared<CustomizeInventoryWindowTintData>> windowTintList;
    List<Shared<CustomizeInventoryVinylData>> vinylList;
    List<Shared<CustomizeInventoryHornData>> hornList;
    List<Shared<CustomizeInventoryYellowLightData>> yellowLightData;
    List<Shared<CustomizeInventoryBodyKitData>> bodyKitList;
    FIELDS(CustomizeInventoryDataRequest, paintList, rimFrontLineList, rimFrontCoverList, rimFrontHubList,
           rimFrontNutList, rimBackLineList, rimBackCoverList, rimBackHubList, rimBackNutList, accessoryConsoleList,
           accessoryWindowList, accessoryLeftWindowList, accessoryWindshieldList, accessoryFanList, accessoryEmojiList,
           barHighList, barBullList, barLowList, barMultiList, barVisorList, windowTintList, vinylList, hornList,
           yellowLightData, bodyKitList)

    template <class = void>
    auto Slots() {
        return std::tie(paintList, rimFrontLineList, rimFrontCoverList, rimFrontHubList, rimFrontNutList,
                        rimBackLineList, rimBackCoverList, rimBackHubList, rimBackNutList, accessoryConsoleList,
                        accessoryWindowList, accessoryLeftWindowList, accessoryWindshieldList, accessoryFanList,
                        accessoryEmojiList, barHighList, barBullList, barLowList, barMultiList, barVisorList,
                        windowTintList, vinylList, hornList, yellowLightData, bodyKitList);
    }
};

struct TruckCustomizeBuyShopListDataRequest {
    String ItemInstanceId = "";  // the truck
    String ClientSessionTicket = "";
    Shared<records::CustomizeDataRequest> CustomizeDataRequest = New<records::CustomizeDataRequest>();
    FIELDS(TruckCustomizeBuyShopListDataRequest, ItemInstanceId, ClientSessionTicket, CustomizeDataRequest)
};

struct TruckCustomizeInventoryShopListDataRequest {
    String ItemInstanceId = "";  // the truck
    Shared<CustomizeInventoryDataRequest> customizeInventoryDataRequest = New<CustomizeInventoryDataRequest>();
    FIELDS(TruckCustomizeInventoryShopListDataRequest, ItemInstanceId, customizeInventoryDataRequest)
};

}  // namespace records
