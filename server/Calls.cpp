// The table of the calls besides log-ins and cloud functions.
#include "server/Endpoint.h"
#include "server/rules/Accounts.h"
#include "server/rules/Ads.h"
#include "server/rules/PlayerData.h"
#include "server/rules/Shop.h"

namespace server {
namespace {

constexpr Endpoint AllCalls[] = {
    {calls::LinkGamesAccount, Serve<LinkGamesAccount>},
    {calls::GetRoomToken, Serve<GetRoomToken>},
    {calls::GetEntityProfile, Serve<GetEntityProfile>},
    {calls::SetProfileLanguage, Serve<SetProfileLanguage>},
    {calls::UpdateDisplayName, Serve<UpdateDisplayName>},
    {calls::AddContactEmail, Serve<AddContactEmail>},
    {calls::RegisterPush, Serve<RegisterPush>},
    {calls::GetLeaderboard, Serve<GetLeaderboard>},
    {calls::GetLeaderboardAroundPlayer, Serve<GetLeaderboardAroundPlayer>},
    {calls::GetFriends, Serve<GetFriends>},
    {calls::GetAccountInfo, Serve<GetAccountInfo>},
    {calls::AddFriend, Serve<AddFriend>},
    {calls::RemoveFriend, Serve<RemoveFriend>},

    {calls::GetTitleData, Serve<GetTitleData>},
    {calls::GetTitleNews, Serve<GetTitleNews>},
    {calls::GetUserData, Serve<GetUserData>},
    {calls::UpdateUserData, Serve<UpdateUserData>},
    {calls::GetReadOnlyData, Serve<GetReadOnlyData>},
    {calls::GetStatistics, Serve<GetStatistics>},

    {calls::GetInventory, Serve<GetInventory>},
    {calls::GetCatalog, Serve<GetCatalog>},
    {calls::GetStore, Serve<GetStore>},
    {calls::PurchaseItem, Serve<PurchaseItem>},
    {calls::RedeemPurchase, Serve<RedeemPurchase>},

    {calls::GetAdPlacements, Serve<GetAdPlacements>},
    {calls::ReportAdActivity, Serve<ReportAdActivity>},
    {calls::RewardAdActivity, Serve<RewardAdActivity>},
};

}  // namespace

std::span<const Endpoint> Calls() { return AllCalls; }

}  // namespace server
