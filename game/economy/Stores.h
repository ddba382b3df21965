// The 39 stores, in the order in which they are asked for.
#pragma once

#include "records/catalogue/Catalogue.h"
#include "records/catalogue/CatalogueParts.h"

namespace game {

// What a store is kept in: its entries in the store's order, or its one entry, which is empty until it is loaded.
template <class T>
using ItemList = std::vector<Shared<EconomyItem<T>>>;
template <class T>
using BundleList = std::vector<Shared<EconomyBundle<T>>>;
template <class T>
using LuckyList = std::vector<Shared<EconomyLucky<T>>>;
template <class T>
struct SingleItem : Shared<EconomyItem<T>> {
    SingleItem(Shared<EconomyItem<T>> entry = New<EconomyItem<T>>()) : Shared<EconomyItem<T>>(std::move(entry)) {}
};

// A row gives PF_Economy a cache, the operation that fills it, and a flag for when it has. The stores of one wave are
// asked for together.
// clang-format off
#define ECONOMY_STORES(STORE) \
    STORE(1, "store_truck", ItemList<EconomyTruck>, truckList, MapEconomyTruck, truckReady) \
    STORE(2, "store_paint", ItemList<EconomyPaint>, paintList, MapEconomyPaint, paintReady) \
    STORE(3, "store_rim_front_line", ItemList<EconomyRimFrontLine>, rimFrontLineList, MapEconomyRimFrontLine, rimFrontLineReady) \
    STORE(4, "store_rim_back_line", ItemList<EconomyRimBackLine>, rimBackLineList, MapEconomyRimBackLine, rimBackLineReady) \
    STORE(5, "store_bar_bull", ItemList<EconomyBarBull>, barBullList, MapEconomyBarBull, barBullReady) \
    STORE(6, "store_body_kit", ItemList<EconomyBodyKit>, bodyKitList, MapEconomyBodyKit, bodyKitReady) \
    STORE(7, "store_window_tint", ItemList<EconomyWindowTint>, windowTintList, MapEconomyWindowTint, windowReady) \
    STORE(7, "store_vinyl", ItemList<EconomyVinyl>, vinylList, MapEconomyVinyl, vinylReady) \
    STORE(7, "store_horn", ItemList<EconomyHorn>, hornList, MapEconomyHorn, hornReady) \
    STORE(7, "store_yellow_light", ItemList<EconomyYellowLight>, yellowLightList, MapEconomyYellowLight, yellowLightReady) \
    STORE(7, "store_accessory_console", ItemList<EconomyAccessoryConsole>, accessoryConsoleList, MapEconomyAccessoryConsole, accessoryConsoleReady) \
    STORE(7, "store_accessory_window", ItemList<EconomyAccessoryWindow>, accessoryWindowList, MapEconomyAccessoryWindow, accessoryWindowReady) \
    STORE(7, "store_accessory_left_window", ItemList<EconomyAccessoryLeftWindow>, accessoryLeftWindowList, MapEconomyAccessoryLeftWindow, accessoryLeftWindowReady) \
    STORE(7, "store_accessory_windshield", ItemList<EconomyAccessoryWindshield>, accessoryWindshieldList, MapEconomyAccessoryWindshield, accessoryWindshieldReady) \
    STORE(7, "store_accessory_fan", ItemList<EconomyAccessoryFan>, accessoryFanList, MapEconomyAccessoryFan, accessoryFanReady) \
    STORE(7, "store_accessory_emoji", ItemList<EconomyAccessoryEmoji>, accessoryEmojiList, MapEconomyAccessoryEmoji, accessoryEmojiReady) \
    STORE(8, "store_company_logo", ItemList<EconomyCompanyLogo>, companyLogoList, MapEconomyCompanyLogo, companyLogoReady) \
    STORE(8, "store_company_truck", ItemList<EconomyCompanyTruck>, companyTruckList, MapEconomyCompanyTruck, companyTruckReady) \
    STORE(8, "store_company_driver", ItemList<EconomyCompanyDriver>, companyDriverList, MapEconomyCompanyDriver, companyDriverReady) \
    STORE(8, "store_company_office", ItemList<EconomyCompanyOffice>, companyOfficeList, MapEconomyCompanyOffice, companyOfficeReady) \
    STORE(9, "store_shop_diamond", BundleList<EconomyDiamond>, diamondList, MapEconomyDiamond, diamondReady) \
    STORE(9, "store_shop_cash", BundleList<EconomyCash>, cashList, MapEconomyCash, cashReady) \
    STORE(9, "store_shop_bundle", BundleList<IEconomyItem>, bundleList, MapEconomyBundle, bundleReady) \
    STORE(9, "store_shop_boost", ItemList<IEconomyItem>, boostList, MapEconomyBoost, boostReady) \
    STORE(9, "store_shop_character", ItemList<EconomyCharacter>, characterList, MapEconomyCharacter, characterReady) \
    STORE(10, "store_special_offer", BundleList<IEconomyItem>, specialOfferList, MapEconomySpecialOffer, specialOfferReady) \
    STORE(10, "store_lucky", LuckyList<IEconomyItem>, luckyList, MapEconomyLucky, luckyReady) \
    STORE(10, "store_lucky_spin", ItemList<EconomyLuckySpin>, luckySpinList, MapEconomyLuckySpin, luckySpinReady) \
    STORE(10, "store_region_ticket", ItemList<EconomyRegionTicket>, regionTicketList, MapEconomyRegionTicket, regionTicketReady) \
    STORE(10, "store_pro_pack", BundleList<IEconomyItem>, proPackList, MapEconomyProPack, proPackReady) \
    STORE(10, "store_create_character", ItemList<EconomyCharacter>, characterCreateList, MapEconomyCharacterCreate, characterCreateReady) \
    STORE(11, "store_fuel", SingleItem<EconomyFuel>, fuelItem, MapEconomyFuel, fuelReady) \
    STORE(11, "store_food", ItemList<EconomyFood>, foodList, MapEconomyFood, foodReady) \
    STORE(11, "store_wash", SingleItem<EconomyWash>, washItem, MapEconomyWash, washReady) \
    STORE(11, "store_tow", SingleItem<EconomyTow>, towItem, MapEconomyTow, towReady) \
    STORE(11, "store_fast_travel", SingleItem<EconomyFastTravel>, fastTravelItem, MapEconomyFastTravel, fastTravelReady) \
    STORE(11, "store_hunger", SingleItem<EconomyHunger>, hungerItem, MapEconomyHunger, hungerReady) \
    STORE(11, "store_sleep", SingleItem<EconomySleep>, sleepItem, MapEconomySleep, sleepReady) \
    STORE(11, "store_toilet", SingleItem<EconomyToilet>, toiletItem, MapEconomyToilet, toiletReady)
// clang-format on

}  // namespace game
