#include "game/cloudfunctions/AccountFunctions.h"

#include "engine/assets/Preferences.h"
#include "game/backend/caches/PF_Leaderboard.h"
#include "game/backend/caches/PF_Profile.h"
#include "game/backend/caches/PF_SignalR.h"
#include "game/cloudfunctions/CallFrame.h"
#include "game/room/PhotonManager.h"
#include "records/calls/ProfileCalls.h"

namespace game {

using namespace Vant::Events;
using enum BeforeSending;

namespace {

List<Shared<RandomPlayer>> PickStrangers(int count) {
    std::vector<Shared<PF_LeaderboardData>> candidates = GetPfLeaderboard().experienceLeaderboardAroundList;
    std::erase_if(candidates, [](const Shared<PF_LeaderboardData>& row) {
        return CurrentRoom().Player(row->PlayFabId.Str()) || Lobby().invited.contains(row->PlayFabId.Str());
    });
    Dice().Shuffle(candidates);

    List<Shared<RandomPlayer>> picked;
    for (const auto& row : candidates) {
        if (std::ssize(picked) < count) picked.push_back(New<RandomPlayer>(row->PlayFabId, row->DisplayName));
    }
    for (const Shared<RandomPlayer>& player : picked) Lobby().invited.insert(player->PlayFabId.Str());
    return picked;
}

Shared<PUN_PlayerRuntimeData> AsBot(const PlayerOnlineInstance& player) {
    return New<PUN_PlayerRuntimeData>(PUN_PlayerRuntimeData{
        .Index = player.Index,
        .ActorNumber = player.ActorNumber,
        .PlayFabId = player.PlayFabId.Str(),
        .DisplayName = player.DisplayName.Str(),
        .TruckInstanceId = player.TruckInstanceId.Str(),
        .CharacterInstanceId = player.CharacterInstanceId.Str(),
        .PunPlayerType = PUNPlayerType::Bot,
    });
}

void GoOnWithoutBots() { PlayFab::OnRandomPlayerAI.Raise({}); }

}  // namespace

void Azure_Authentication::OnLoginData::Run() {
    Execute<OnLoginDataResponse>(
        calls::OnLoginFunction, AskedBy::Game, {.before = CloseOverlay, .leavesOverlayOpen = true},
        OnLoginDataRequest(),
        [](auto& reply) { Overwrite(GetPfProfile().profileDailyLogin, reply->ProfileDailyLogin); });
}

void Azure_Friends::AddFriendData::Run() {
    Execute<AddFriendResponse>(calls::FriendAddFunction, AskedBy::Player, {CloseOverlay}, Shared<NoData>(),
                               [](auto&) {});
}

void Azure_Settings::DeleteAccountData::Run() {
    Service<Preferences>().SetInt(DeletionAskedKey, 1);
    Execute<DeleteAccountDataResponse>(calls::ProfileAccountDeleteFunction, AskedBy::Player,
                                       DeleteAccountDataRequest{SessionTicket()},
                                       [](auto&) { PlayFab::OnDeleteAccount.Raise(); });
}

void Azure_SignalR::SignalRConnectionData::Run() {
    Execute<SignalRConnectionResponse>(calls::SignalRConnectionInfoGetFunction, AskedBy::Game, {CloseOverlay},
                                       SignalRConnectionRequest(), [](auto& reply) {
                                           GetPfSignalR().Connect(reply->Url, reply->AccessToken);
                                           PlayFab::OnSignalRConnection.Raise(reply->Url, reply->AccessToken);
                                       });
}

void Azure_Multiplayer::RandomPlayerAIData::Run(int firstIndex, int actorNumber, int count) {
    const RandomPlayerAIRequest request{firstIndex, actorNumber, PickStrangers(count)};
    if (request.randomPlayerList.empty()) return GoOnWithoutBots();

    const Framing framing{.leavesOverlayOpen = true,
                          .afterRefusal = [](const AzureFunctionError&) { return GoOnWithoutBots(), false; }};
    Execute<RandomPlayerAIResponse>(calls::MultiplayerRandomPlayerGetFunction, AskedBy::Game, framing, request,
                                    [](auto& reply) {
                                        List<Shared<PUN_PlayerRuntimeData>> bots;
                                        for (const auto& player : reply->playerOnlineInstanceList)
                                            bots.push_back(AsBot(*player));
                                        PlayFab::OnRandomPlayerAI.Raise(bots);
                                    });
}

void Azure_Multiplayer::MultiplayerTruckCharacterData::Run(const std::string& playFabId,
                                                           const std::string& truckInstanceId,
                                                           const std::string& characterInstanceId) {
    const MultiplayerTruckCharacterRequest request{playFabId, truckInstanceId, characterInstanceId};
    Execute<MultiplayerTruckCharacterResponse>(
        calls::MultiplayerPlayerTruckInfoGetFunction, AskedBy::Game, request, [](auto& reply) {
            PlayFab::OnMultiplayerCharacter.Raise(reply->PlayFabId, reply->multiplayerCharacter);
            PlayFab::OnMultiplayerTruck.Raise(reply->PlayFabId, reply->multiplayerTruck);
            PlayFab::OnMultiplayerTrailer.Raise(reply->PlayFabId);
        });
}

}  // namespace game
