// The account behind a profile, and what players see of each other: names, leaderboards and friends.
#pragma once

#include "server/rules/Call.h"

namespace server {

wire::Nothing LinkGamesAccount(Call& call, const wire::LinkRequest& request);
wire::RoomTokenReply GetRoomToken(Call& call, const wire::RoomTokenRequest& request);
wire::EntityProfile GetEntityProfile(Call& call, const wire::Nothing& request);
wire::EntityProfile SetProfileLanguage(Call& call, const wire::EntityProfile& request);
wire::PlayerName UpdateDisplayName(Call& call, const wire::PlayerName& request);
wire::Nothing AddContactEmail(Call& call, const wire::EmailRequest& request);
wire::Nothing RegisterPush(Call& call, const wire::PushRequest& request);

wire::LeaderboardReply GetLeaderboard(Call& call, const wire::LeaderboardRequest& request);
wire::LeaderboardReply GetLeaderboardAroundPlayer(Call& call, const wire::LeaderboardRequest& request);
wire::FriendsReply GetFriends(Call& call, const wire::Nothing& request);
wire::AccountInfo GetAccountInfo(Call& call, const wire::PlayerRequest& request);
wire::Nothing AddFriend(Call& call, const wire::PlayerRequest& request);
wire::Nothing RemoveFriend(Call& call, const wire::PlayerRequest& request);

}  // namespace server
