// Events: the menu screens.
#pragma once

#include "game/core/Registry.h"

namespace engine {
class Object;
}  // namespace engine

namespace records {
enum class CityType;
enum class ProfileMissionStartType;
enum class RegionType;
enum class SocialMediaType;
enum class TalentType;
struct CustomizeBarData;
struct CustomizeBodyKitData;
struct CustomizeInventoryShop;
struct CustomizePurchaseShop;
struct CustomizeYellowLightData;
struct EconomyAccessoryConsole;
struct EconomyAccessoryEmoji;
struct EconomyAccessoryFan;
struct EconomyAccessoryLeftWindow;
struct EconomyAccessoryWindow;
struct EconomyAccessoryWindshield;
struct EconomyBarBull;
struct EconomyBodyKit;
struct EconomyCash;
struct EconomyCharacter;
struct EconomyCompanyDriver;
struct EconomyCompanyOffice;
struct EconomyDiamond;
struct EconomyHorn;
struct EconomyPaint;
struct EconomyRimBackLine;
struct EconomyRimFrontLine;
struct EconomyVinyl;
struct EconomyWindowTint;
struct EconomyYellowLight;
struct IEconomyItem;
struct InventoryAccessoryConsole;
struct InventoryAccessoryEmoji;
struct InventoryAccessoryFan;
struct InventoryAccessoryLeftWindow;
struct InventoryAccessoryWindow;
struct InventoryAccessoryWindshield;
struct InventoryBarBull;
struct InventoryBodyKit;
struct InventoryCompanyDriver;
struct InventoryCompanyOffice;
struct InventoryCompanyTruck;
struct InventoryHorn;
struct InventoryPaint;
struct InventoryRimBackLine;
struct InventoryRimFrontLine;
struct InventoryVinyl;
struct InventoryWindowTint;
struct InventoryYellowLight;
struct MissionData;
struct ProfileTalentData;
struct VantCurrency;
struct VantNews;
template <class T>
struct EconomyBundle;
template <class T>
struct EconomyItem;
}  // namespace records

namespace game {
class MyTrucksCustomizeAccessorySelectionButton;
class MyTrucksCustomizeBarSelectionButton;
class MyTrucksCustomizeBodyKitSelectionButton;
class MyTrucksCustomizeHornSelectionButton;
class MyTrucksCustomizePaintSelectionButton;
class MyTrucksCustomizeRimSelectionButton;
class MyTrucksCustomizeVinylSelectionButton;
class MyTrucksCustomizeWindowTintSelectionButton;
class MyTrucksCustomizeYellowLightSelectionButton;
struct PUN_RoomRuntimeData;
}  // namespace game

namespace game::Vant::Events::UIMenu {

// The main menu
EVENT(ShowMainMenuPanel);
EVENT(ShowMainMenuPanelTweenCompleted);
EVENT(ShowMainMenuFadePanel, bool, float);  // state, duration
EVENT(ButtonClick);
EVENT(TruckBoughtForTutorial);
EVENT(ProPackBought);
EVENT(ShowLevelUpPanel);
EVENT(ShowMenuTruck);
EVENT(ShowNewAchievementPopUpPanel);
EVENT(UpgradeProfileAchievement);
EVENT(ShowSettingsPanel);
EVENT(ShowMailPanel);
EVENT(ShowShopPanel);
EVENT(ShowProfileRootPanel);
EVENT(ShowFriendsPanel);
EVENT(ShowTopBar);
EVENT(ShowShowroomPanel);
EVENT(ShowShowroomPanelFromError);
EVENT(ShowModeSelectionPanel);
EVENT(ShowGameTypeSelectionPanel);
EVENT(ShowCompanyPanel);
EVENT(ShowOnlinePanel);
EVENT(ShowQuickMissionPanel);
EVENT(ShowTruckPassPanel);
EVENT(ShowFastTravelPanel);
EVENT(ShowFastTravelDontHaveTruckPopUpPanel, RegionType);
EVENT(ShowVipPanel);
EVENT(ShowVipFillPanel);
EVENT(VipFill, int);
EVENT(VipPlaySound);
EVENT(ShowFreeDrivePanel, bool);     // driveButtonClicked
EVENT(ShowFollowUsPanel, bool);      // state
EVENT(ShowSteamDirectPanel, bool);   // state
EVENT(CancelContinueMission, bool);  // paid by watching an ad
EVENT(ContinueMission, Shared<MissionData>, ProfileMissionStartType);
EVENT(FreeTravel, CityType);
EVENT(FreeTravelSet, CityType, Ref<Object>);
EVENT(BackToGarage);
EVENT(BackToGarageLoading);

// Own trucks and the company
EVENT(ShowMyTrucksPanel);
EVENT(ShowCompanyOfficesPanel);
EVENT(ShowCompanyTrucksPanel);
EVENT(ShowCompanyDriversPanel);
EVENT(ShowMyTrucksTruck, std::string);    // itemId
EVENT(SelectMyTrucksTruck, std::string);  // currentInventoryTruckInstanceId
EVENT(ShowMyTrucksCustomizePanel);
EVENT(ShowMyTrucksCustomizePaintPanel);
EVENT(ShowMyTrucksTowPopUpPanel);

// Company drivers
EVENT(ShowCompanyDriversPurchaseDriverConfirmationPanel, Shared<EconomyItem<EconomyCompanyDriver>>);
EVENT(ShowCompanyDriversSetOfficePanel, Shared<InventoryCompanyDriver>);
EVENT(MyDriversPurchaseDriver, std::string, Shared<VantCurrency>);  // purchaseItemId, currency
EVENT(ShowCompanyDriversDetailsPanel, Shared<InventoryCompanyDriver>);
EVENT(ShowMyDriversSendJobPanel, Shared<InventoryCompanyDriver>);
EVENT(ShowCompanyDriversOfficeChangePanel, Shared<InventoryCompanyDriver>);
EVENT(ShowCompanyDriversFiredPanel, Shared<InventoryCompanyDriver>);
EVENT(ShowCompanyDriversUpgradePanel, Shared<InventoryCompanyDriver>);
EVENT(ShowCompanyDriversTruckSelectPanel, Shared<InventoryCompanyDriver>);
EVENT(ShowCompanyDriversDetailsBasePanel, Shared<InventoryCompanyDriver>);
EVENT(ShowCompanyDriversHistoryPanel, Shared<InventoryCompanyDriver>);
EVENT(CompanyDriverChangeOffice, std::string, std::string);  // driver, office
EVENT(CompanyDriverChangeTruck, std::string, std::string);   // driverInstanceId, truckInstanceId
EVENT(CompanyDriverFire, std::string);
EVENT(CompanyDriverSendJob, std::string, Shared<MissionData>);
EVENT(CompanyDriverUpgradeLevel, std::string);
EVENT(CompanyDriverSendJobSelect, std::string, Shared<MissionData>);  // driverInstanceId, -
EVENT(CompanyDriversSetOfficeAssign);
EVENT(CompanyDriverClaimReward, std::string);
EVENT(CompanyDriverSelectDriverInventory, Shared<InventoryCompanyDriver>);
EVENT(CompanyDriverSelectDriverEconomy, Shared<EconomyItem<EconomyCompanyDriver>>);

// Company offices
EVENT(ShowCompanyOfficesPurchaseOfficeConfirmationPanel, Shared<EconomyItem<EconomyCompanyOffice>>);
EVENT(ShowCompanyOfficesDetailsPanel, Shared<InventoryCompanyOffice>);
EVENT(ShowCompanyOfficesAssignTruckPanel, Shared<InventoryCompanyOffice>);
EVENT(ShowCompanyOfficesUpgradeConfirmationPanel, Shared<InventoryCompanyOffice>);
EVENT(CompanyOfficesPurchaseOffice, std::string, Shared<VantCurrency>);  // purchaseItemId, currency
EVENT(CompanyOfficeSelectOfficeInventory, Shared<InventoryCompanyOffice>);
EVENT(CompanyOfficeSelectOfficeEconomy, Shared<EconomyItem<EconomyCompanyOffice>>);
EVENT(CompanyOfficeAssignSelectedTruckChange, Shared<InventoryCompanyOffice>, std::string);  // -, truckInstanceId
EVENT(CompanyOfficeAssignTruck, std::string, std::string);                                   // office, truck
EVENT(CompanyOfficeUnAssignTruck, std::string, std::string);                                 // truck, office
EVENT(CompanyOfficeUpgradeOffice, std::string);

// Company trucks
EVENT(ShowCompanyTruckUpgradePanel, Shared<InventoryCompanyTruck>);
EVENT(CompanyTruckSelectTruck, Shared<InventoryCompanyTruck>);
EVENT(ShowCompanyTruckChangeOfficePanel, Shared<InventoryCompanyTruck>);
EVENT(CompanyTrucksSetOfficeAssign, Shared<InventoryCompanyTruck>);
EVENT(CompanyTrucksEngineUpgrade, std::string);
EVENT(CompanyTrucksTurboUpgrade, std::string);
EVENT(CompanyTrucksTireUpgrade, std::string);
EVENT(CompanyTrucksGearboxUpgrade, std::string);
EVENT(CompanyTrucksSuspensionUpgrade, std::string);
EVENT(CompanyTrucksFuelTankUpgrade, std::string);
EVENT(CompanyTrucksChangeOffice, std::string, std::string, std::string);  // truck, office, driver
EVENT(CompanyTrucksChangeOfficeShowroom, std::string, std::string,
      std::string);  // itemInstanceId, officeInstanceId, driverInstanceId
EVENT(ShowMyTrucksUpgradePanel);

// Customization and the showroom
EVENT(ShowMyTrucksCustomizeRimPanel);
EVENT(ShowMyTrucksCustomizeAccessoryPanel);
EVENT(ShowMyTrucksCustomizeBarPanel);
EVENT(ShowMyTrucksCustomizeBodyKitPanel);
EVENT(ShowMyTrucksCustomizeWindowTintPanel);
EVENT(ShowMyTrucksCustomizeHornPanel);
EVENT(ShowMyTrucksCustomizeVinylPanel);
EVENT(ShowMyTrucksCustomizeYellowLightPanel);
EVENT(ShowMyTrucksCustomizeBuyPopUp);
EVENT(ShowMyTrucksCustomizeShopPanel, bool);  // state
EVENT(UseCustomizeInventoryShop, Shared<CustomizeInventoryShop>);
EVENT(BuyAndUseCustomizePurchaseShop, Shared<CustomizePurchaseShop>);
EVENT(PurchaseTruckCustomize, std::string, Shared<VantCurrency>);  // purchaseItemId, currency
EVENT(ShowShowroomTruck, std::string);                             // itemId
EVENT(ShowroomTruckPurchase, std::string, Shared<VantCurrency>);   // purchaseItemId, currency
EVENT(InitSceneTruckPurchase, std::string, Shared<VantCurrency>);
EVENT(ShowroomCompanyTruckPurchase, std::string, Shared<VantCurrency>);  // purchaseItemId, currency
EVENT(ShowShowroomTruckInterior);
EVENT(ShowShowroomTruckExterior);
EVENT(OnShowroomClosePopups);
EVENT(CloseShowroom);
EVENT(ShowBuyTruckForMePopUpPanel, std::string);
EVENT(ShowBuyTruckForDriverPopUpPanel, std::string);
EVENT(ShowConnectTruckToGaragePopUpPanel, std::string);
EVENT(ShowMyTrucksCustomizeTruck, std::string, Shared<CustomizeInventoryShop>,
      Shared<CustomizePurchaseShop>);  // itemInstanceId, -, customizeShop

// The carts: owned parts are Selected and Removed, parts for sale go in by AddCart and out by RemoveCart
EVENT(MyTrucksCustomizePaintSelected, Shared<InventoryPaint>);
EVENT(MyTrucksCustomizePaintRemoved, Shared<InventoryPaint>);
EVENT(MyTrucksCustomizePaintAddCart, Shared<EconomyItem<EconomyPaint>>);
EVENT(MyTrucksCustomizePaintRemoveCart, Shared<EconomyItem<EconomyPaint>>);
EVENT(OnMyTrucksCustomizePaintSelect, Ref<MyTrucksCustomizePaintSelectionButton>);
EVENT(MyTrucksCustomizeRimShowColor, Ref<MyTrucksCustomizeRimSelectionButton>, std::string);
EVENT(MyTrucksCustomizeRimFrontSelect);
EVENT(MyTrucksCustomizeRimBackSelect);
EVENT(MyTrucksCustomizeFrontLineSelected, Shared<InventoryRimFrontLine>, std::string);
EVENT(MyTrucksCustomizeFrontLineRemoved, Shared<InventoryRimFrontLine>);
EVENT(MyTrucksCustomizeFrontLineAddCart, Shared<EconomyItem<EconomyRimFrontLine>>, std::string);
EVENT(MyTrucksCustomizeFrontLineRemoveCart, Shared<EconomyItem<EconomyRimFrontLine>>);
EVENT(MyTrucksCustomizeBackLineSelected, Shared<InventoryRimBackLine>, std::string);
EVENT(MyTrucksCustomizeBackLineRemoved, Shared<InventoryRimBackLine>);
EVENT(MyTrucksCustomizeBackLineAddCart, Shared<EconomyItem<EconomyRimBackLine>>, std::string);
EVENT(MyTrucksCustomizeBackLineRemoveCart, Shared<EconomyItem<EconomyRimBackLine>>);
EVENT(MyTrucksCustomizeFrontLineSelect3D);
EVENT(MyTrucksCustomizeFrontCoverSelect3D);
EVENT(MyTrucksCustomizeFrontHubSelect3D);
EVENT(MyTrucksCustomizeFrontNutSelect3D);
EVENT(MyTrucksCustomizeBackLineSelect3D);
EVENT(MyTrucksCustomizeBackCoverSelect3D);
EVENT(MyTrucksCustomizeBackHubSelect3D);
EVENT(MyTrucksCustomizeBackNutSelect3D);
EVENT(MyTrucksCustomizeAccessorySelect, Ref<MyTrucksCustomizeAccessorySelectionButton>);
EVENT(MyTrucksCustomizeAccessoryConsoleSelected, Shared<InventoryAccessoryConsole>);
EVENT(MyTrucksCustomizeAccessoryConsoleRemoved, Shared<InventoryAccessoryConsole>);
EVENT(MyTrucksCustomizeAccessoryConsoleAddCart, Shared<EconomyItem<EconomyAccessoryConsole>>);
EVENT(MyTrucksCustomizeAccessoryConsoleRemoveCart, Shared<EconomyItem<EconomyAccessoryConsole>>);
EVENT(MyTrucksCustomizeAccessoryWindowSelected, Shared<InventoryAccessoryWindow>);
EVENT(MyTrucksCustomizeAccessoryWindowRemoved, Shared<InventoryAccessoryWindow>);
EVENT(MyTrucksCustomizeAccessoryWindowAddCart, Shared<EconomyItem<EconomyAccessoryWindow>>);
EVENT(MyTrucksCustomizeAccessoryWindowRemoveCart, Shared<EconomyItem<EconomyAccessoryWindow>>);
EVENT(MyTrucksCustomizeAccessoryLeftWindowSelected, Shared<InventoryAccessoryLeftWindow>);
EVENT(MyTrucksCustomizeAccessoryLeftWindowRemoved, Shared<InventoryAccessoryLeftWindow>);
EVENT(MyTrucksCustomizeAccessoryLeftWindowAddCart, Shared<EconomyItem<EconomyAccessoryLeftWindow>>);
EVENT(MyTrucksCustomizeAccessoryLeftWindowRemoveCart, Shared<EconomyItem<EconomyAccessoryLeftWindow>>);
EVENT(MyTrucksCustomizeAccessoryWindshieldSelected, Shared<InventoryAccessoryWindshield>);
EVENT(MyTrucksCustomizeAccessoryWindshieldRemoved, Shared<InventoryAccessoryWindshield>);
EVENT(MyTrucksCustomizeAccessoryWindshieldAddCart, Shared<EconomyItem<EconomyAccessoryWindshield>>);
EVENT(MyTrucksCustomizeAccessoryWindshieldRemoveCart, Shared<EconomyItem<EconomyAccessoryWindshield>>);
EVENT(MyTrucksCustomizeAccessoryFanSelected, Shared<InventoryAccessoryFan>);
EVENT(MyTrucksCustomizeAccessoryFanRemoved, Shared<InventoryAccessoryFan>);
EVENT(MyTrucksCustomizeAccessoryFanAddCart, Shared<EconomyItem<EconomyAccessoryFan>>);
EVENT(MyTrucksCustomizeAccessoryFanRemoveCart, Shared<EconomyItem<EconomyAccessoryFan>>);
EVENT(MyTrucksCustomizeAccessoryEmojiSelected, Shared<InventoryAccessoryEmoji>);
EVENT(MyTrucksCustomizeAccessoryEmojiRemoved, Shared<InventoryAccessoryEmoji>);
EVENT(MyTrucksCustomizeAccessoryEmojiAddCart, Shared<EconomyItem<EconomyAccessoryEmoji>>);
EVENT(MyTrucksCustomizeAccessoryEmojiRemoveCart, Shared<EconomyItem<EconomyAccessoryEmoji>>);
EVENT(MyTrucksCustomizeGuardSelect, Ref<MyTrucksCustomizeBarSelectionButton>);
EVENT(MyTrucksCustomizeBarBullSelected, Shared<InventoryBarBull>, Shared<CustomizeBarData>);
EVENT(MyTrucksCustomizeBarBullRemoved, Shared<InventoryBarBull>);
EVENT(MyTrucksCustomizeBarBullAddCart, Shared<EconomyItem<EconomyBarBull>>, Shared<CustomizeBarData>);
EVENT(MyTrucksCustomizeBarBullRemoveCart, Shared<EconomyItem<EconomyBarBull>>);
EVENT(MyTrucksCustomizeYellowLightSelected, Shared<InventoryYellowLight>, Shared<CustomizeYellowLightData>);
EVENT(MyTrucksCustomizeYellowLightRemoved, Shared<InventoryYellowLight>);
EVENT(MyTrucksCustomizeYellowLightAddCart, Shared<EconomyItem<EconomyYellowLight>>, Shared<CustomizeYellowLightData>);
EVENT(MyTrucksCustomizeYellowLightRemoveCart, Shared<EconomyItem<EconomyYellowLight>>);
EVENT(MyTrucksCustomizeYellowLightSelectButton, Ref<MyTrucksCustomizeYellowLightSelectionButton>);
EVENT(MyTrucksCustomizeBodyKitSelected, Shared<InventoryBodyKit>, Shared<CustomizeBodyKitData>);
EVENT(MyTrucksCustomizeBodyKitRemoved, Shared<InventoryBodyKit>);
EVENT(MyTrucksCustomizeBodyKitAddCart, Shared<EconomyItem<EconomyBodyKit>>, Shared<CustomizeBodyKitData>);
EVENT(MyTrucksCustomizeBodyKitRemoveCart, Shared<EconomyItem<EconomyBodyKit>>);
EVENT(MyTrucksCustomizeBodyKitSelectButton, Ref<MyTrucksCustomizeBodyKitSelectionButton>);
EVENT(MyTrucksCustomizeBarBullCanvasSelect);
EVENT(MyTrucksCustomizeYellowLightSelect);
EVENT(MyTrucksCustomizeBodyKitSelect);
EVENT(MyTrucksCustomizeWindowTintShowColor, Ref<MyTrucksCustomizeWindowTintSelectionButton>, std::string);
EVENT(MyTrucksCustomizeWindowTintSelected, Shared<InventoryWindowTint>, std::string);
EVENT(MyTrucksCustomizeWindowTintRemoved, Shared<InventoryWindowTint>);
EVENT(MyTrucksCustomizeWindowTintAddCart, Shared<EconomyItem<EconomyWindowTint>>, std::string);
EVENT(MyTrucksCustomizeWindowTintRemoveCart, Shared<EconomyItem<EconomyWindowTint>>);
EVENT(MyTrucksCustomizeVinylSelect, Ref<MyTrucksCustomizeVinylSelectionButton>);
EVENT(MyTrucksCustomizeVinylSelected, Shared<InventoryVinyl>);
EVENT(MyTrucksCustomizeVinylRemoved, Shared<InventoryVinyl>);
EVENT(MyTrucksCustomizeVinylAddCart, Shared<EconomyItem<EconomyVinyl>>);
EVENT(MyTrucksCustomizeVinylRemoveCart, Shared<EconomyItem<EconomyVinyl>>);
EVENT(MyTrucksCustomizeHornSelect, Ref<MyTrucksCustomizeHornSelectionButton>);
EVENT(MyTrucksCustomizeHornPlay, std::string);
EVENT(MyTrucksCustomizeHornSelected, Shared<InventoryHorn>);
EVENT(MyTrucksCustomizeHornRemoved, Shared<InventoryHorn>);
EVENT(MyTrucksCustomizeHornAddCart, Shared<EconomyItem<EconomyHorn>>);
EVENT(MyTrucksCustomizeHornRemoveCart, Shared<EconomyItem<EconomyHorn>>);

// Upgrades of the selected truck
EVENT(MyTrucksEngineUpgrade);
EVENT(MyTrucksTurboUpgrade);
EVENT(MyTrucksTireUpgrade);
EVENT(MyTrucksGearboxUpgrade);
EVENT(MyTrucksSuspensionUpgrade);
EVENT(MyTrucksFuelTankUpgrade);

// Settings
EVENT(UpdateGeneralSettings);
EVENT(UpdateDisplaySettings);
EVENT(UpdateSoundSettings);
EVENT(UpdateControlSettings);
EVENT(SaveSettingsPanel);
EVENT(ShowGeneralSettingsPanel);
EVENT(ShowDisplaySettingsPanel);
EVENT(ShowSoundSettingsPanel);
EVENT(ShowControlSettingsPanel);
EVENT(GraphicQualityReset);
EVENT(ShowDeleteAccountPopUpPanel);
EVENT(ShowLegalPopUpPanel);
EVENT(ShowGDPRPopUpPanel);
EVENT(ShowGDPRChangeSettingsPanel);
EVENT(DeleteAccount);
EVENT(RateUs);
EVENT(OnApplicationQuit);  // restarts the game
EVENT(SoundSettingsSaved);

// The shop
EVENT(ShopPurchaseDiamond, std::string, Shared<VantCurrency>);    // purchaseItemId, currency
EVENT(ShopPurchaseCash, std::string, Shared<VantCurrency>);       // purchaseItemId, currency
EVENT(ShopPurchaseBundle, std::string, Shared<VantCurrency>);     // purchaseItemId, currency
EVENT(ShopPurchaseBoost, std::string, Shared<VantCurrency>);      // purchaseItemId, currency
EVENT(ShopPurchaseCharacter, std::string, Shared<VantCurrency>);  // purchaseItemId, currency
EVENT(ShowDiamondPanel);
EVENT(ShowCashPanel);
EVENT(ShowBundlePanel);
EVENT(ShowBoostPanel);
EVENT(ShowCharacterPanel);
EVENT(SetDiamondPanelToggle);
EVENT(SetCashPanelToggle);
EVENT(SetBundlePanelToggle);
EVENT(SetBoostPanelToggle);
EVENT(SetCharacterPanelToggle);
EVENT(ShowBuyProductPopUpDiamond, Shared<EconomyBundle<EconomyDiamond>>);
EVENT(ShowBuyProductPopUpCash, Shared<EconomyBundle<EconomyCash>>);
EVENT(ShowBuyProductPopUpBundle, Shared<EconomyBundle<IEconomyItem>>);
EVENT(ShowBuyProductPopUpBoost, Shared<EconomyItem<IEconomyItem>>);
EVENT(ShowBuyProductPopUpCharacter, Shared<EconomyItem<EconomyCharacter>>);
EVENT(SetBuyProductPopUpDiamond, Shared<EconomyBundle<EconomyDiamond>>);
EVENT(SetBuyProductPopUpCash, Shared<EconomyBundle<EconomyCash>>);
EVENT(SetBuyProductPopUpBundle, Shared<EconomyBundle<IEconomyItem>>);
EVENT(SetBuyProductPopUpBoost, Shared<EconomyItem<IEconomyItem>>);
EVENT(SetBuyProductPopUpCharacter, Shared<EconomyItem<EconomyCharacter>>);

// The profile
EVENT(SetCharacterVisual, std::string);  // itemId
EVENT(SetPreviousCharacterButton);
EVENT(SelectCharacter, std::string);
EVENT(TalentSelected, std::string);  // talentId
EVENT(TalentLevelUp, TalentType);
EVENT(ShowProfilePanel);
EVENT(ShowTalentsPanel, bool);                                        // state
EVENT(ShowAchievementsPanel, bool);                                   // state
EVENT(ShowTruckSelectionPanel, bool);                                 // state
EVENT(ShowCompanyLogoSelectionPanel, bool);                           // state
EVENT(ShowUpgradeTalentPopUpPanel, bool, Shared<ProfileTalentData>);  // state, -
EVENT(ProfileCompanyLogoSelect, std::string);                         // companyLogoId
EVENT(ProfileFavoriteTruckSelect, std::string);                       // truckId

// Online rooms
EVENT(ShowCreateRoutePanel);
EVENT(ShowJoinRoutePanel);
EVENT(TruckSelectReturned);
EVENT(ShowOnlineSelectTruckPanel);
EVENT(ShowOnlineSelectJobPanel, bool);  // state
EVENT(ShowOnlineRoomSettingsPanel);
EVENT(CancelMultiplayerJoinPanel);
EVENT(CancelMultiplayerCreatePanel);
EVENT(SetOnlineSelectTruckScrollSnapRect);
EVENT(SetOnlineWeatherScrollSnapRect);
EVENT(JoinPanelOnRoomSelected, Shared<PUN_RoomRuntimeData>, Shared<MissionData>);
EVENT(CreateRoom, Shared<MissionData>);
EVENT(StartRoute);
EVENT(JoinRoom, Shared<PUN_RoomRuntimeData>, Shared<MissionData>);
EVENT(JoinRoomPassword, Shared<PUN_RoomRuntimeData>, bool);  // punRoomData, joinRoom
EVENT(JoinReadyCancel);

// Choosing a drive
EVENT(SelectFreeDrive, Shared<MissionData>);
EVENT(StartFreeDrive);
EVENT(SelectQuickMission, Shared<MissionData>);
EVENT(StartQuickMission);
EVENT(ClearQuickMissionMap);
EVENT(ClearFastTraveMap);
EVENT(SelectOnlineMission, Shared<MissionData>);
EVENT(SetOnlineMission, Shared<MissionData>);
EVENT(SelectOnlineTruck, std::string);  // instanceId
EVENT(SetOnlineTruck, int);             // index
EVENT(SetOnlineWeather, int);           // index

// The map and the mail
EVENT(TouchMap, bool, Vec2);  // touched, vector2Pos
EVENT(TouchMapDown, bool, Vec2);
EVENT(TouchMapUp, bool, Vec2);
EVENT(MailSelected, Shared<VantNews>);
EVENT(MailRead, List<String>);

// Error pop-ups; a text is a text key for the sub-header
EVENT(ShowErrorTalentSkillPoint, std::string);  // talentName
EVENT(ShowErrorAchievementsEarn, std::string);  // achievementName
EVENT(ShowErrorTruckPassLockedItemLevelUp);
EVENT(ShowErrorTruckPassLockedItem);
EVENT(ShowErrorTruckPassInsufficientBalance);
EVENT(ShowErrorTruckPassTier);
EVENT(ShowErrorVipFill);
EVENT(ShowErrorVipLockedBuff);
EVENT(ShowErrorMyTrucksUpgrade);
EVENT(ShowErrorMyTrucksCustomize);
EVENT(ShowErrorCompanyOfficeBuy, std::string);      // officeName
EVENT(ShowErrorCompanyOfficeUpgrade, std::string);  // officeName
EVENT(ShowErrorCompanyDriverBuy);
EVENT(ShowErrorCompanyDriverUpgrade);
EVENT(ShowErrorCareerLockIcon);
EVENT(ShowErrorOnlineCreateRoom);
EVENT(ShowErrorOnlineStartRoute);
EVENT(ShowErrorOnlineJoinWrongPassword);
EVENT(ShowErrorOnlineJoinReady);
EVENT(ShowErrorShowroomBuyYourselfCash);
EVENT(ShowErrorShowroomBuyYourselfDiamond);
EVENT(ShowErrorShowroomBuyYourselfTruckCoin);
EVENT(ShowErrorShowroomBuyDriverCash);
EVENT(ShowErrorShowroomBuyDriverDiamond);
EVENT(ShowErrorShowroomBuyDriverOnlineCurrency);
EVENT(ShowErrorFriendSearchPlayer);
EVENT(ShowErrorFriendUseCode);
EVENT(ShowErrorShopAllItemsCash);
EVENT(ShowErrorShopAllItemsDiamond);
EVENT(ShowErrorShopAllItemsTruckCoin);
EVENT(ShowErrorDriverSelectTruck);
EVENT(ShowErrorCompanyTruckCount);
EVENT(ShowErrorMyTruckCount);
EVENT(ShowErrorOfficeDriverCountFull, std::string);  // officeName
EVENT(ShowErrorOfficeTruckCountFull, std::string);   // officeName
EVENT(ShowErrorSendJobNotAssignedOfficeTruck, Shared<InventoryCompanyDriver>);
EVENT(ShowErrorSendJobNotAssignedOffice, Shared<InventoryCompanyDriver>);
EVENT(ShowErrorSendJobNotAssignedTruck, Shared<InventoryCompanyDriver>);
EVENT(ShowErrorDriverSetOfficeLevel);
EVENT(ShowErrorCompanyTruckSetOfficeLevel);
EVENT(ShowErrorMustBeSelectTruck);
EVENT(ShowErrorMustBeSelectMission);
EVENT(ShowErrorRoomFull);
EVENT(ShowErrorPasswordWrong);

// Other pop-ups
EVENT(LevelUpClose);
EVENT(SocialMediaFollow, SocialMediaType);
EVENT(OnSocialMediaFollowed);
EVENT(ShowTruckSpecPanel, std::string);  // truckId
EVENT(LeaveMissionVideo);
EVENT(ShowFastTravelSelectTruckPanel, RegionType, CityType);
EVENT(SelectFastTravelTruck, std::string);  // truckInstanceId
EVENT(ShowFastTravelAbortMissionPopUpPanel);
EVENT(ShowPausePanelFastTravelPopUpPanel, CityType);

}  // namespace game::Vant::Events::UIMenu
