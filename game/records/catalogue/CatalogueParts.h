// The truck parts of the catalogue.
#pragma once

#include <algorithm>

#include "game/records/catalogue/EconomyRecord.h"

namespace records {

struct EconomyPartData {
    List<String> truckList;  // item ids of the truck models that the part is offered for
    FIELDS(EconomyPartData, truckList)

    bool Fits(std::string_view truckItemId) const {
        return std::any_of(truckList.begin(), truckList.end(), [&](const String& id) { return id == truckItemId; });
    }
};

struct EconomyColouredPartData : EconomyPartData {
    String ColorHexCode = "";  // without "#"
    FIELDS(EconomyColouredPartData, ColorHexCode, truckList)
};

struct EconomyPaintData : EconomyColouredPartData {
    records::PaintType PaintType = PaintType::None;
    FIELDS(EconomyPaintData, ColorHexCode, PaintType, truckList)
};

using EconomyRimFrontLineData = EconomyColouredPartData;
using EconomyRimFrontCoverData = EconomyColouredPartData;
using EconomyRimFrontHubData = EconomyColouredPartData;
using EconomyRimFrontNutData = EconomyColouredPartData;
using EconomyRimBackLineData = EconomyColouredPartData;
using EconomyRimBackCoverData = EconomyColouredPartData;
using EconomyRimBackHubData = EconomyColouredPartData;
using EconomyRimBackNutData = EconomyColouredPartData;
using EconomyAccessoryConsoleData = EconomyPartData;
using EconomyAccessoryWindowData = EconomyColouredPartData;
using EconomyAccessoryLeftWindowData = EconomyPartData;
using EconomyAccessoryWindshieldData = EconomyPartData;
using EconomyAccessoryFanData = EconomyPartData;
using EconomyAccessoryEmojiData = EconomyPartData;
using EconomyBarHighData = EconomyPartData;
using EconomyBarBullData = EconomyPartData;
using EconomyBarLowData = EconomyPartData;
using EconomyBarMultiData = EconomyPartData;
using EconomyBarVisorData = EconomyPartData;
using EconomyWindowTintData = EconomyColouredPartData;
using EconomyVinylData = EconomyPartData;
using EconomyHornData = EconomyPartData;
using EconomyYellowLightData = EconomyPartData;
using EconomyBodyKitData = EconomyPartData;

CATALOGUE_RECORD(EconomyPaint, EconomyRecord, PaintName, EconomyPaintData, economyPaintData)
CATALOGUE_RECORD(EconomyRimFrontLine, EconomyRecord, RimFrontLineName, EconomyRimFrontLineData, economyRimFrontLineData)
CATALOGUE_RECORD(EconomyRimFrontCover, EconomyRecord, RimFrontCoverName, EconomyRimFrontCoverData,
                 economyRimFrontCoverData)
CATALOGUE_RECORD(EconomyRimFrontHub, EconomyRecord, RimFrontHubName, EconomyRimFrontHubData, economyRimFrontHubData)
CATALOGUE_RECORD(EconomyRimFrontNut, EconomyRecord, RimFrontNutName, EconomyRimFrontNutData, economyRimFrontNutData)
CATALOGUE_RECORD(EconomyRimBackLine, EconomyRecord, RimBackLineName, EconomyRimBackLineData, economyRimBackLineData)
CATALOGUE_RECORD(EconomyRimBackCover, EconomyRecord, RimBackCoverName, EconomyRimBackCoverData, economyRimBackCoverData)
CATALOGUE_RECORD(EconomyRimBackHub, EconomyRecord, RimBackHubName, EconomyRimBackHubData, economyRimBackHubData)
CATALOGUE_RECORD(EconomyRimBackNut, EconomyRecord, RimBackNutName, EconomyRimBackNutData, economyRimBackNutData)
CATALOGUE_RECORD(EconomyAccessoryConsole, EconomyRecord, AccessoryConsoleName, EconomyAccessoryConsoleData,
                 economyAccessoryConsoleData)
CATALOGUE_RECORD(EconomyAccessoryWindow, EconomyRecord, AccessoryWindowName, EconomyAccessoryWindowData,
                 economyAccessoryWindowData)
CATALOGUE_RECORD(EconomyAccessoryLeftWindow, EconomyRecord, AccessoryLeftWindowName, EconomyAccessoryLeftWindowData,
                 economyAccessoryLeftWindowData)
CATALOGUE_RECORD(EconomyAccessoryWindshield, EconomyRecord, AccessoryWindshieldName, EconomyAccessoryWindshieldData,
                 EconomyAccessoryWindshieldData)
CATALOGUE_RECORD(EconomyAccessoryFan, EconomyRecord, AccessoryFanName, EconomyAccessoryFanData, economyAccessoryFanData)
CATALOGUE_RECORD(EconomyAccessoryEmoji, EconomyRecord, AccessoryEmojiName, EconomyAccessoryEmojiData,
                 economyAccessoryEmojiData)
CATALOGUE_RECORD(EconomyBarHigh, EconomyRecord, BarHighName, EconomyBarHighData, economyBarHighData)
CATALOGUE_RECORD(EconomyBarBull, EconomyRecord, BarBullName, EconomyBarBullData, economyBarBullData)
CATALOGUE_RECORD(EconomyBarLow, EconomyRecord, BarLowName, EconomyBarLowData, economyBarLowData)
CATALOGUE_RECORD(EconomyBarMulti, EconomyRecord, BarMultiName, EconomyBarMultiData, economyBarMultiData)
CATALOGUE_RECORD(EconomyBarVisor, EconomyRecord, BarVisorName, EconomyBarVisorData, economyBarVisorData)
CATALOGUE_RECORD(EconomyWindowTint, EconomyRecord, WindowTintName, EconomyWindowTintData, economyWindowTintData)
CATALOGUE_RECORD(EconomyVinyl, EconomyRecord, VinylName, EconomyVinylData, economyVinylData)
CATALOGUE_RECORD(EconomyHorn, EconomyRecord, HornName, EconomyHornData, economyHornData)
CATALOGUE_RECORD(EconomyYellowLight, EconomyRecord, YellowLightName, EconomyYellowLightData, economyYellowLightData)
CATALOGUE_RECORD(EconomyBodyKit, EconomyRecord, BodyKitName, EconomyBodyKitData, economyBodyKitData)

}  // namespace records
