// Bodies and replies of the backend's calls, for the server and for its client. The comments name the calls.
#pragma once

#include "records/Values.h"
#include "records/calls/Envelope.h"
#include "records/player/Item.h"

namespace records::wire {

/// A moment that travels as ISO 8601 text: "2026-01-05T08:00:00.000Z".
struct UtcTime : DateTime {
    UtcTime(DateTime time = {}) : DateTime(time) {}

    std::string ToText() const;
    bool FromText(std::string_view text);
};

struct TransportError {
    int StatusCode = 0;
    String StatusText = "";
    String Code =
        "";  // NoSession, BadRequest, NotFound, NotAllowed, NoFunds, WrongPrice, TooMuch, Internal, Unavailable
    String Message = "";
    Map<String> Details;
    String CustomData = "";  // the client's own remark
    FIELDS(TransportError, StatusCode, StatusText, Code, Message, Details, CustomData)
};

/// Every answer holds one of the two.
template <class T>
struct Reply {
    std::optional<T> Body;
    std::optional<TransportError> Error;
    FIELDS(Reply, Body, Error)
};

/// The body or reply of a call that has nothing to say.
struct Nothing {
    FIELDS(Nothing)
};

// ExecuteFunction

template <class Parameter>
struct FunctionCall {
    String FunctionName = "";
    Parameter FunctionParameter;
    bool LogEvent = true;
    FIELDS(FunctionCall, FunctionName, FunctionParameter, LogEvent)
};

/// The function could not be run at all.
struct ExecutionError {
    String Name = "";
    String Message = "";
    String StackTrace = "";
    FIELDS(ExecutionError, Name, Message, StackTrace)
};

template <class T>
struct FunctionOutcome {
    std::optional<FunctionResponseContext<T>> FunctionResult;
    std::optional<ExecutionError> FunctionError;
    FIELDS(FunctionOutcome, FunctionResult, FunctionError)
};

// Accounts

/// Each of the three log-ins reads its own credential.
struct LoginRequest {
    String DeviceId = "";        // LoginWithDevice
    String AccessToken = "";     // LoginWithSocialToken
    String ServerAuthCode = "";  // LoginWithGamesCode
    bool CreateAccount = false;
    FIELDS(LoginRequest, DeviceId, AccessToken, ServerAuthCode, CreateAccount)
};

struct ContactEmail {
    String Name = "";
    String EmailAddress = "";
    String Status = "";
    FIELDS(ContactEmail, Name, EmailAddress, Status)
};

struct LoginReply {
    String PlayFabId = "";
    bool IsNew = false;
    String ClientSessionTicket = "";
    String DisplayName = "";
    String SocialAccountId = "";  // these three are empty while nothing is linked
    String GamesAccountId = "";
    String DeviceMakerAccountId = "";
    List<ContactEmail> EmailList;
    String Recovery = "";  // the name of a SaveTrouble, if the players' file was damaged
    FIELDS(LoginReply, PlayFabId, IsNew, ClientSessionTicket, DisplayName, SocialAccountId, GamesAccountId,
           DeviceMakerAccountId, EmailList, Recovery)
};

/// LinkGamesAccount.
struct LinkRequest {
    String ServerAuthCode = "";
    bool ForceLink = false;
    FIELDS(LinkRequest, ServerAuthCode, ForceLink)
};

/// GetRoomToken.
struct RoomTokenRequest {
    String ApplicationId = "";
    FIELDS(RoomTokenRequest, ApplicationId)
};

struct RoomTokenReply {
    String Token = "";
    FIELDS(RoomTokenReply, Token)
};

/// The body of SetProfileLanguage; its reply and that of GetEntityProfile.
struct EntityProfile {
    String Language = "";
    int VersionNumber = 0;
    FIELDS(EntityProfile, Language, VersionNumber)
};

/// UpdateDisplayName, there and back.
struct PlayerName {
    String DisplayName = "";
    FIELDS(PlayerName, DisplayName)
};

/// AddContactEmail.
struct EmailRequest {
    String EmailAddress = "";
    FIELDS(EmailRequest, EmailAddress)
};

/// RegisterPush.
struct PushRequest {
    String Platform = "";
    String DeviceToken = "";
    String Message;
    FIELDS(PushRequest, Platform, DeviceToken, Message)
};

// Data

/// GetTitleData, GetUserData, GetReadOnlyData.
struct DataRequest {
    List<String> Keys = nullptr;  // null: all
    String PlayFabId = "";        // empty: one's own
    FIELDS(DataRequest, Keys, PlayFabId)
};

struct DataReply {
    Map<String> Data;  // the JSON text of a record for each key that exists
    FIELDS(DataReply, Data)
};

/// UpdateUserData.
struct DataWrite {
    String Key = "";
    String Value = "";
    FIELDS(DataWrite, Key, Value)
};

/// GetTitleNews.
struct TitleNewsReply {
    List<String> News;
    FIELDS(TitleNewsReply, News)
};

/// GetStatistics.
struct StatisticsRequest {
    List<String> Names;
    FIELDS(StatisticsRequest, Names)
};

struct Statistic {
    String Name = "";
    int Value = 0;
    FIELDS(Statistic, Name, Value)
};

struct StatisticsReply {
    List<Statistic> Statistics;
    FIELDS(StatisticsReply, Statistics)
};

// Catalogue and inventory

struct Price {
    String Code = "";
    uint32_t Amount = 0;
    FIELDS(Price, Code, Amount)
};

struct BundleContents {
    List<String> Items;
    List<Price> Currencies;
    List<String> Tables;
    FIELDS(BundleContents, Items, Currencies, Tables)
};

struct CatalogItem {
    String ItemId = "";
    String ItemClass = "";
    String DisplayName = "";  // a text key
    String CustomData = "";   // the JSON text of the class's data record
    String ImageUrl = "";
    std::optional<BundleContents> Bundle;
    FIELDS(CatalogItem, ItemId, ItemClass, DisplayName, CustomData, ImageUrl, Bundle)
};

/// GetCatalog, GetStore.
struct CatalogRequest {
    String StoreId = "";
    String Version = "main";
    FIELDS(CatalogRequest, StoreId, Version)
};

struct CatalogReply {
    List<CatalogItem> Items;
    FIELDS(CatalogReply, Items)
};

struct StoreItem {
    String ItemId = "";
    List<Price> Prices;
    FIELDS(StoreItem, ItemId, Prices)
};

struct StoreReply {
    String StoreId = "";
    List<StoreItem> Items;
    FIELDS(StoreReply, StoreId, Items)
};

struct ItemInstance {
    String ItemClass = "";
    String ItemId = "";
    String ItemInstanceId = "";
    String DisplayName = "";
    CustomDataMap CustomData;
    std::optional<UtcTime> Expiration;
    std::optional<int> RemainingUses;
    FIELDS(ItemInstance, ItemClass, ItemId, ItemInstanceId, DisplayName, CustomData, Expiration, RemainingUses)
};

/// GetInventory: all that is owned. PurchaseItem, RedeemPurchase: what was granted.
struct ItemsReply {
    List<ItemInstance> Items;
    Map<int> inventoryVirtualCurrency;
    FIELDS(ItemsReply, Items, inventoryVirtualCurrency)
};

/// PurchaseItem.
struct PurchaseRequest {
    String ItemId = "";
    String VirtualCurrency = "";
    uint32_t Price = 0;
    String Version = "main";
    String StoreId = "";  // empty: any store
    FIELDS(PurchaseRequest, ItemId, VirtualCurrency, Price, Version, StoreId)
};

/// RedeemPurchase.
struct RedeemRequest {
    String ProductId = "";
    String Receipt = "";
    uint32_t Price = 0;  // hundredths
    String IsoCode = "";
    FIELDS(RedeemRequest, ProductId, Receipt, Price, IsoCode)
};

// Rewarded ads

/// GetAdPlacements.
struct PlacementsRequest {
    String AppId = "TRUCK-Android";
    String Name = "";  // empty: all
    FIELDS(PlacementsRequest, AppId, Name)
};

struct Placement {
    String PlacementName = "";
    String PlacementId = "";
    String RewardId = "";
    String RewardName = "";
    int ViewsRemaining = -1;
    FIELDS(Placement, PlacementName, PlacementId, RewardId, RewardName, ViewsRemaining)
};

struct PlacementsReply {
    List<Placement> Placements;
    FIELDS(PlacementsReply, Placements)
};

ENUM(AdActivity, Opened, Start, End, Closed);

/// ReportAdActivity; RewardAdActivity, which ignores the activity.
struct AdRequest {
    String PlacementId = "";
    String RewardId = "";
    AdActivity Activity = AdActivity::Closed;
    FIELDS(AdRequest, PlacementId, RewardId, Activity)
};

struct AdItem {
    String ItemId = "";
    String ItemInstanceId = "";  // empty for a pack of money
    String DisplayName = "";
    std::optional<UtcTime> Expiration;
    FIELDS(AdItem, ItemId, ItemInstanceId, DisplayName, Expiration)
};

struct AdRewardReply {
    Map<int> Currencies = nullptr;
    List<AdItem> Items = nullptr;
    Map<int> inventoryVirtualCurrency;
    FIELDS(AdRewardReply, Currencies, Items, inventoryVirtualCurrency)
};

// Other players

/// GetLeaderboard; GetLeaderboardAroundPlayer, which ignores the start.
struct LeaderboardRequest {
    String StatisticName = "Experience";
    int Start = 0;
    int Count = 10;
    FIELDS(LeaderboardRequest, StatisticName, Start, Count)
};

struct LeaderboardRow {
    String PlayFabId = "";
    String DisplayName = "";
    int Position = 0;
    int StatValue = 0;
    FIELDS(LeaderboardRow, PlayFabId, DisplayName, Position, StatValue)
};

struct LeaderboardReply {
    List<LeaderboardRow> Rows;
    FIELDS(LeaderboardReply, Rows)
};

/// GetAccountInfo, AddFriend, RemoveFriend.
struct PlayerRequest {
    String PlayFabId = "";
    FIELDS(PlayerRequest, PlayFabId)
};

struct AccountInfo {
    String PlayFabId = "";
    String DisplayName = "";
    FIELDS(AccountInfo, PlayFabId, DisplayName)
};

/// GetFriends.
struct FriendsReply {
    List<AccountInfo> Friends;
    FIELDS(FriendsReply, Friends)
};

}  // namespace records::wire
