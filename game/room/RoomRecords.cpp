#include "game/room/RoomRecords.h"

#include "game/backend/caches/PF_Authentication.h"
#include "game/backend/caches/PF_Profile.h"
#include "records/player/MissionOffers.h"

namespace game {

Shared<PUN_PlayerRuntimeData> PUN_PlayerRuntimeData::LocalPlayer(int index) {
    const ProfileGeneral& profile = *GetPfProfile().profileGeneral;
    return New<PUN_PlayerRuntimeData>(PUN_PlayerRuntimeData{.Index = index,
                                                            .PlayFabId = GetPfAuthentication().PlayFabId,
                                                            .DisplayName = GetPfAuthentication().DisplayName,
                                                            .TruckInstanceId = profile.SelectedTruckInstanceId,
                                                            .CharacterInstanceId = profile.CharacterId,
                                                            .IsMaster = true,
                                                            .PunPlayerType = PUNPlayerType::Local,
                                                            .Ready = true});
}

Shared<PUN_PlayerRuntimeData> PUN_RoomRuntimeData::Player(std::string_view playFabId) const {
    return FirstWhere(punPlayerDataList, [&](auto& player) { return player.PlayFabId == playFabId; });
}

Shared<PUN_PlayerRuntimeData> PUN_RoomRuntimeData::LocalPlayer() const {
    return FirstWhere(punPlayerDataList, [](auto& player) { return player.PunPlayerType == PUNPlayerType::Local; });
}

Shared<PUN_PlayerRuntimeData> PUN_RoomRuntimeData::Master() const {
    return FirstWhere(punPlayerDataList, [](auto& player) { return player.IsMaster; });
}

int PUN_RoomRuntimeData::ReadyCount() const {
    return int(std::ranges::count_if(punPlayerDataList, [](auto& player) { return player->Ready; }));
}

Shared<MissionData> MissionOf(const PUN_RoomRuntimeData& room) {
    return New<MissionData>(MissionData{.TrailerItemId = room.TrailerId,
                                        .FromTargetType = FromTargetType::CityToCity,
                                        .FromCity = room.FromCityType,
                                        .TargetCity = room.TargetCityType,
                                        .DistanceMeter = room.DistanceMeter});
}

}  // namespace game
