// Requests and replies of the cloud functions for the profile, the log-in and the account.
#pragma once

#include "records/Values.h"
#include "records/calls/Envelope.h"
#include "records/calls/TruckCalls.h"
#include "records/player/CompanyItems.h"
#include "records/player/Inventory.h"
#include "records/player/Profile.h"

namespace records {

struct ProfileDataDefaultRequest {
    String CharacterItemId = "";      // catalogue item of the chosen character (the profile's CharacterId)
    String CompanyLogoItemId = "";    // catalogue item of the chosen company logo
    String CompanyOfficeItemId = "";  // catalogue item of the first company office
    Shared<ProfileGeneral> profileGeneral = New<ProfileGeneral>();
    Shared<ProfileGame> profileGame = New<ProfileGame>();
    FIELDS(ProfileDataDefaultRequest, CharacterItemId, CompanyLogoItemId, CompanyOfficeItemId, profileGeneral,
           profileGame)
};

/// Answers the creation of a profile, and the two news functions, which fill none of it.
struct ProfileDataResponse {
    records::ProfileState ProfileState = ProfileState::Done;
    Shared<ProfileTime> profileTime = New<ProfileTime>();
    Shared<ProfileTalent> profileTalent = New<ProfileTalent>();
    Shared<ProfileAchievement> profileAchievement = New<ProfileAchievement>();
    Shared<ProfileStatistics> profileStatistics = New<ProfileStatistics>();
    Shared<records::TruckDataResponse> TruckDataResponse = New<records::TruckDataResponse>();
    Shared<ProfileVIP> profileVIP = New<ProfileVIP>();
    Shared<ProfileDailyLogin> profileDailyLogin = New<ProfileDailyLogin>();
    Shared<InventoryCharacter> inventoryCharacter = New<InventoryCharacter>();
    Shared<InventoryCompanyLogo> inventoryCompanyLogo = New<InventoryCompanyLogo>();
    Shared<InventoryCompanyOffice> inventoryCompanyOffice = New<InventoryCompanyOffice>();
    Shared<InventoryRegionTicket> inventoryRegionTicket = New<InventoryRegionTicket>();
    FIELDS(ProfileDataResponse, ProfileState, profileTime, profileTalent, profileAchievement, profileStatistics,
           TruckDataResponse, profileVIP, profileDailyLogin, inventoryCharacter, inventoryCompanyLogo,
           inventoryCompanyOffice, inventoryRegionTicket)
};

struct NewsDataRequest {
    String TitleId = "";     // localization key of the news title
    String MessageId = "";   // localization key of the body
    String SenderId = "";    // localization key of the sender
    Map<String> CustomData;  // extra values of the news (may be sent as null)
    FIELDS(NewsDataRequest, TitleId, MessageId, SenderId, CustomData)
};

struct NewsDataReadRequest {
    List<String> readList;
    FIELDS(NewsDataReadRequest, readList)
};

struct FollowUsDataRequest {
    records::SocialMediaType SocialMediaType = SocialMediaType::None;
    FIELDS(FollowUsDataRequest, SocialMediaType)
};

struct FollowUsDataResponse : AzureResponse {
    List<Shared<ProfileSocialMediaData>> ProfileSocialMediaDataList = nullptr;
    FIELDS(FollowUsDataResponse, ItemInstanceId, inventoryVirtualCurrency, ProfileSocialMediaDataList)
};

/// TalentId is the name of a TalentType; when a character is chosen, its instance id.
struct ProfileTalentLevelUpgradeRequest {
    String TalentId = "";
    FIELDS(ProfileTalentLevelUpgradeRequest, TalentId)
};

struct ProfileTalentResponse {
    Shared<ProfileTalent> profileTalent = New<ProfileTalent>();
    FIELDS(ProfileTalentResponse, profileTalent)
};

struct ProfileCompanyLogoSelectRequest {
    String ItemId = "";
    FIELDS(ProfileCompanyLogoSelectRequest, ItemId)
};

struct ProfileCompanyLogoSelectResponse {
    Shared<InventoryCompanyLogo> inventoryCompanyLogo = New<InventoryCompanyLogo>();
    String RemoveItemInstanceId = "";  // instance id of the logo item that goes away
    FIELDS(ProfileCompanyLogoSelectResponse, inventoryCompanyLogo, RemoveItemInstanceId)
};

struct ProfileAdDataRequest {
    records::AdType AdType = AdType::None;  // purpose of the rewarded ad just watched
    FIELDS(ProfileAdDataRequest, AdType)
};

struct ProfileAdDataResponse : AzureResponse {
    Shared<records::ProfileAd> ProfileAd = New<records::ProfileAd>();
    Shared<AchievementStatistics> achievementStatistics = New<AchievementStatistics>();
    FIELDS(ProfileAdDataResponse, ItemInstanceId, inventoryVirtualCurrency, ProfileAd, achievementStatistics)
};

struct DailyLoginDataRequest {
    FIELDS(DailyLoginDataRequest)
};

struct ProfileDailyLoginDataResponse {
    int dailyLoginCount = 0;
    Shared<VantTimeData> lastLoginTime = New<VantTimeData>();  // last log-in (UTC)
    FIELDS(ProfileDailyLoginDataResponse, dailyLoginCount, lastLoginTime)
};

struct OnLoginDataRequest {
    FIELDS(OnLoginDataRequest)
};

struct OnLoginDataResponse {
    Shared<records::ProfileDailyLogin> ProfileDailyLogin = New<records::ProfileDailyLogin>();
    FIELDS(OnLoginDataResponse, ProfileDailyLogin)
};

struct DeleteAccountDataRequest {
    String ClientSessionTicket = "";  // session ticket of the current log-in
    FIELDS(DeleteAccountDataRequest, ClientSessionTicket)
};

struct DeleteAccountDataResponse {
    String PlayFabId = "";  // id of the deleted player account
    FIELDS(DeleteAccountDataResponse, PlayFabId)
};

struct SignalRConnectionRequest {
    FIELDS(SignalRConnectionRequest)
};

struct SignalRConnectionResponse {
    String Url = "";          // address of the realtime hub, from the backend
    String AccessToken = "";  // access token for that hub, issued by the backend at run time
    FIELDS(SignalRConnectionResponse, Url, AccessToken)
};

struct AddFriendResponse {
    FIELDS(AddFriendResponse)
};

}  // namespace records
