#include "game/backend/PF_Friends.h"

#include "game/backend/BackendClient.h"
#include "game/core/events/PlayFab.h"

namespace game {

using namespace Vant::Events;

namespace {

void CloseOverlay(wire::Nothing&) { PlayFab::WaitingProcessClose.Raise(false); }

}  // namespace

void PF_Friends::Init() {
    Backend().Call<wire::FriendsReply>("GetFriends", wire::Nothing(),
                                       [](wire::FriendsReply& reply) { LOG_TRACE("Friends: ", reply.Friends.size()); });
    initialized = true;
}

void PF_Friends::SearchFriendsWithPlayFabId(const std::string& playFabId) {
    PlayFab::WaitingProcessClose.Raise(true);
    Backend().Call("GetAccountInfo", wire::PlayerRequest{playFabId}, [](wire::Nothing& reply) {
        PlayFab::OnFriendSearchAccountInfo.Raise();
        CloseOverlay(reply);
    });
}

void PF_Friends::AddFriendWithPlayFabId(const std::string& playFabId) {
    PlayFab::WaitingProcessClose.Raise(true);
    Backend().Call("AddFriend", wire::PlayerRequest{playFabId}, CloseOverlay);
}

void PF_Friends::RemoveFriendWithPlayFabId(const std::string& playFabId) {
    PlayFab::WaitingProcessClose.Raise(true);
    Backend().Call("RemoveFriend", wire::PlayerRequest{playFabId},
                   [this, playFabId](wire::Nothing&) { GetUserData(playFabId); });
}

void PF_Friends::GetUserData(const std::string& playFabId) {
    PlayFab::WaitingProcessClose.Raise(true);
    Backend().Call("GetUserData", wire::DataRequest{.PlayFabId = playFabId}, CloseOverlay);
}

}  // namespace game
