#include "game/online/SpawnMultiplayerHelper.h"

#include "game/online/Serializers.h"
#include "game/online/bots/BotDetail.h"
#include "game/online/bots/BotLamps.h"
#include "game/room/PhotonManager.h"
#include "game/vehicle/assembly/Assembly.h"
#include "game/vehicle/driver/CharacterPrefab.h"
#include "game/vehicle/lights/LensFlares.h"
#include "game/vehicle/lights/TrailerLights.h"
#include "game/vehicle/trailer/TrailerTruck.h"
#include "game/world/AssetManager.h"
#include "game/world/MapLoadingManager.h"
#include "game/world/SceneRoot.h"

namespace game {
namespace {

constexpr float TrailerSetBack = 14;  // m behind its start, and the offset of its pivot

Object* StartCell() {
    const auto cell = MapLoadingManager::Instance->CellOf(CurrentRoom().FromCityType);
    return cell ? SceneRoot::OfCell(*cell) : SceneRoot::Current();
}

/// Or they would follow the pedals and switches of the local player.
void DetachLamps(const Object& vehicle) {
    const auto detach = [](Component& lamps) { lamps.SetEnabled(false); };
    vehicle.ForEachInChildren<TrailerLights>(detach, Among::All);
    vehicle.ForEachInChildren<LensFlareBrightness>(detach, Among::All);
}

}  // namespace

Task<Shared<MultiplayerCharacterPool>> SpawnMultiplayerHelper::ShowCharacter(Player player, std::string itemId,
                                                                             GroundPose start) {
    if (!begunCharacters.insert(player->PlayFabId).second) co_return RecordOf(characterPoolList, player->PlayFabId);
    const Ref<Object> model =
        co_await AssetManager::Instance->InstantiateAsync(itemId, start.position, start.rotation, StartCell());
    CharacterPrefab* driver = model ? model->Get<CharacterPrefab>() : nullptr;
    if (!driver) co_return nullptr;
    driver->character->characterCamera->SetActive(false);
    CharacterSerializer& serializer = model->Add<CharacterSerializer>();
    serializer.punPlayerRuntimeData = player;
    co_return characterPoolList.emplace_back(
        New<MultiplayerCharacterPool>(player->PlayFabId, New<CharacterPool>(itemId, *driver), serializer));
}

Task<Shared<MultiplayerTruckPool>> SpawnMultiplayerHelper::ShowTruck(Player player, std::string itemId,
                                                                     GroundPose start) {
    if (!begunTrucks.insert(player->PlayFabId).second) co_return RecordOf(truckPoolList, player->PlayFabId);
    const Shared<TruckPool> truck = co_await SpawnTruck(itemId, start.position, start.rotation, TruckDriver::Bot);
    if (!truck) co_return nullptr;
    truck->SetParent(StartCell());
    DetachLamps(*truck->Root());
    BotDetail& detail = truck->Root()->Add<BotDetail>();
    if (!truckPoolList.empty()) detail.ShareTyresWith(*truckPoolList.front()->truckPool->Root());
    truck->Root()->Add<BotLamps>();
    TruckSerializer& serializer = truck->Root()->Add<TruckSerializer>();
    serializer.SetPlayerRuntimeData(player);
    co_return truckPoolList.emplace_back(New<MultiplayerTruckPool>(player->PlayFabId, truck, serializer));
}

Task<Shared<MultiplayerTrailerPool>> SpawnMultiplayerHelper::ShowTrailer(Player player, std::string itemId,
                                                                         GroundPose start) {
    if (!begunTrailers.insert(player->PlayFabId).second) co_return RecordOf(trailerPoolList, player->PlayFabId);
    const Shared<TrailerPool> trailer = co_await SpawnTrailer(itemId, start.position, start.rotation);
    if (!trailer) co_return nullptr;
    Object& model = *trailer->Root();
    const float setBack = TrailerSetBack + trailer->trailerTruck->spawnPivot->PositionWithin(model).z;
    model.SetPosition(model.Position() - model.Forward() * setBack);
    trailer->SetParent(StartCell());
    DetachLamps(model);
    if (const Ref<Object>& marker = trailer->trailerTruck->connectedArea) marker->SetActive(false);
    TrailerSerializer& serializer = model.Add<TrailerSerializer>();
    trailer->trailerTruck->punPlayerRuntimeData = serializer.punPlayerRuntimeData = player;
    co_return trailerPoolList.emplace_back(New<MultiplayerTrailerPool>(player->PlayFabId, trailer, serializer));
}

}  // namespace game
