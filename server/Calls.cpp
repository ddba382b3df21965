// The table of the calls besides log-ins and cloud functions.
#include "server/Endpoint.h"
#include "server/rules/Accounts.h"
#include "server/rules/Ads.h"
#include "server/rules/PlayerData.h"
#include "server/rules/Shop.h"

namespace server {
namespace {

constexpr Endpoint AllCalls[] = {
    {"LinkGamesAccount", Serve<LinkGamesAccount>},
    {"GetRoomToken", Serve<GetRoomToken>},
    {"GetEntityProfile", Serve<GetEntityProfile>},
    {"SetProfileLanguage", Serve<SetProfileLanguage>},
    {"UpdateDisplayName", Serve<UpdateDisplayName>},
    {"AddContactEmail", Serve<AddContactEmail>},
    {"RegisterPush", Serve<RegisterPush>},
    {"GetLeaderboard", Serve<GetLeaderboard>},
    {"GetLeaderboardAroundPlayer", Serve<GetLeaderboardAroundPlayer>},
    {"GetFriends", Serve<GetFriends>},
    {"GetAccountInfo", Serve<GetAccountInfo>},
    {"AddFriend", Serve<AddFriend>},
    {"RemoveFriend", Serve<RemoveFriend>},

    {"GetTitleData", Serve<GetTitleData>},
    {"GetTitleNews", Serve<GetTitleNews>},
    {"GetUserData", Serve<GetUserData>},
    {"UpdateUserData", Serve<UpdateUserData>},
    {"GetReadOnlyData", Serve<GetReadOnlyData>},
    {"GetStatistics", Serve<GetStatistics>},

    {"GetInventory", Serve<GetInventory>},
    {"GetCatalog", Serve<GetCatalog>},
    {"GetStore", Serve<GetStore>},
    {"PurchaseItem", Serve<PurchaseItem>},
    {"RedeemPurchase", Serve<RedeemPurchase>},

    {"GetAdPlacements", Serve<GetAdPlacements>},
    {"ReportAdActivity", Serve<ReportAdActivity>},
    {"RewardAdActivity", Serve<RewardAdActivity>},
};

}  // namespace

std::span<const Endpoint> Calls() { return AllCalls; }

}  // namespace server
