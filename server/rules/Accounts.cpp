#include "server/rules/Accounts.h"

#include "records/rules/PlainText.h"
#include "server/Secrets.h"

namespace server {
namespace {

constexpr size_t LongestCode = 35;  // of a language or a platform
constexpr size_t LongestAddress = 254;
constexpr size_t LongestPushText = 4096;
constexpr int MostLeaderboardRows = 100;

std::string Plain(std::string_view text, size_t longest) {
    Require(text == PlainText(text, longest), Why::Malformed);
    return std::string(text);
}

}  // namespace

wire::Nothing LinkGamesAccount(Call& call, const wire::LinkRequest& request) {
    Require(!request.ServerAuthCode.IsNullOrEmpty(), Why::Malformed);
    const std::optional<std::string> owner = call.directory.OwnerOf(IdentityKind::Games, request.ServerAuthCode);
    Require(!owner || owner == call.player.id || request.ForceLink, Why::Owned);
    call.directory.Link(IdentityKind::Games, request.ServerAuthCode, call.player);
    return {};
}

wire::RoomTokenReply GetRoomToken(Call&, const wire::RoomTokenRequest&) { return {RandomSecret()}; }

wire::EntityProfile GetEntityProfile(Call& call, const wire::Nothing&) {
    return {call.player.GetAccount().language, call.player.GetAccount().version};
}

wire::EntityProfile SetProfileLanguage(Call& call, const wire::EntityProfile& request) {
    Account& account = call.player.EditAccount();
    account.language = Plain(request.Language, LongestCode);
    ++account.version;
    return GetEntityProfile(call, {});
}

wire::PlayerName UpdateDisplayName(Call& call, const wire::PlayerName& request) {
    const std::string name = PlainText(request.DisplayName);
    Require(HasLengthOfName(name), Why::Malformed);
    return {call.player.EditAccount().displayName = name};
}

wire::Nothing AddContactEmail(Call& call, const wire::EmailRequest& request) {
    Require(request.EmailAddress.Str().find('@') != std::string::npos, Why::Malformed);
    call.player.EditAccount().email = Plain(request.EmailAddress, LongestAddress);
    return {};
}

wire::Nothing RegisterPush(Call& call, const wire::PushRequest& request) {
    Require(!request.DeviceToken.IsNullOrEmpty(), Why::Malformed);
    Require(request.DeviceToken.Str().size() + request.Message.Str().size() <= LongestPushText, Why::TooMuch);
    call.player.pushDevices.Edit(Plain(request.Platform, LongestCode)) = request;
    return {};
}

wire::LeaderboardReply GetLeaderboard(Call& call, const wire::LeaderboardRequest& request) {
    Require(request.StatisticName == NameOf(Stat::Experience), Why::Unknown);
    Require(request.Start >= 0 && request.Count >= 0, Why::Malformed);
    Require(request.Count <= MostLeaderboardRows, Why::TooMuch);
    return {call.directory.Leaderboard(request.Start, request.Count)};
}

wire::LeaderboardReply GetLeaderboardAroundPlayer(Call& call, const wire::LeaderboardRequest& request) {
    const int count = std::clamp(request.Count, 0, MostLeaderboardRows);
    const int lastStart = std::max(call.directory.LeaderboardSize() - count, 0);
    const int start = std::clamp(call.directory.LeaderboardPosition(call.player) - count / 2, 0, lastStart);
    return GetLeaderboard(call, {request.StatisticName, start, request.Count});
}

wire::FriendsReply GetFriends(Call& call, const wire::Nothing&) {
    wire::FriendsReply reply;
    for (const auto& [id, since] : call.player.friends)
        if (const std::optional<std::string> name = call.directory.NameOfPlayer(id))
            reply.Friends.push_back({id, *name});
    return reply;
}

wire::AccountInfo GetAccountInfo(Call& call, const wire::PlayerRequest& request) {
    const std::string& id = request.PlayFabId.IsNullOrEmpty() ? call.player.id : request.PlayFabId.Str();
    const std::optional<std::string> name = call.directory.NameOfPlayer(id);
    Require(name.has_value(), Why::Unknown);
    return {id, *name};
}

wire::Nothing AddFriend(Call& call, const wire::PlayerRequest& request) {
    Require(call.directory.NameOfPlayer(request.PlayFabId).has_value(), Why::Unknown);
    Require(request.PlayFabId != call.player.id, Why::State);
    if (!call.player.friends.Find(request.PlayFabId)) call.player.friends.Edit(request.PlayFabId) = call.now;
    return {};
}

wire::Nothing RemoveFriend(Call& call, const wire::PlayerRequest& request) {
    Require(call.directory.NameOfPlayer(request.PlayFabId).has_value(), Why::Unknown);
    call.player.friends.RemoveIf([&](const std::string& id, auto&) { return id == request.PlayFabId; });
    return {};
}

}  // namespace server
