#include "game/backend/caches/PF_Friends.h"

#include "game/backend/wire/BackendClient.h"
#include "game/core/events/PlayFab.h"
#include "records/calls/Calls.h"

namespace game {

using namespace Vant::Events;

namespace {

void CloseOverlay(wire::Nothing&) { PlayFab::WaitingProcessClose.Raise(false); }

}  // namespace

void PF_Friends::Init() {
    Backend().Call<wire::FriendsReply>(calls::GetFriends, AskedBy::Game, wire::Nothing(),
                                       [](wire::FriendsReply& reply) { LOG_TRACE("Friends: ", reply.Friends.size()); });
    initialized = true;
}

void PF_Friends::SearchFriendsWithPlayFabId(const std::string& playFabId) {
    PlayFab::WaitingProcessClose.Raise(true);
    Backend().Call(calls::GetAccountInfo, AskedBy::Player, wire::PlayerRequest{playFabId}, [](wire::Nothing& reply) {
        PlayFab::OnFriendSearchAccountInfo.Raise();
        CloseOverlay(reply);
    });
}

void PF_Friends::AddFriendWithPlayFabId(const std::string& playFabId) {
    PlayFab::WaitingProcessClose.Raise(true);
    Backend().Call(calls::AddFriend, AskedBy::Player, wire::PlayerRequest{playFabId}, CloseOverlay);
}

void PF_Friends::RemoveFriendWithPlayFabId(const std::string& playFabId) {
    PlayFab::WaitingProcessClose.Raise(true);
    Backend().Call(calls::RemoveFriend, AskedBy::Player, wire::PlayerRequest{playFabId},
                   [this, playFabId](wire::Nothing&) { GetUserData(playFabId); });
}

void PF_Friends::GetUserData(const std::string& playFabId) {
    PlayFab::WaitingProcessClose.Raise(true);
    Backend().Call(calls::GetUserData, AskedBy::Player, wire::DataRequest{.PlayFabId = playFabId}, CloseOverlay);
}

}  // namespace game
