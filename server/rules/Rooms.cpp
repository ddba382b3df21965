#include "server/rules/Rooms.h"

#include "records/player/InventoryTruck.h"

namespace server {
namespace {

constexpr size_t MostCandidates = 16;
constexpr int LargestNumberInRoom = 1'000'000;

MultiplayerTruck LookOf(Player& owner, const Owned& truck) {
    const auto data = truck.As<InventoryTruckData>();
    const auto itemIn = [&](PartSlot slot) -> std::string {
        const Owned* part = owner.Find(data.Fitted(slot), ItemClass::Part);
        return part ? part->ItemId() : "";
    };
    const auto rimIn = [&](PartSlot slot) {
        const Owned* part = owner.Find(data.Fitted(slot), ItemClass::Part);
        return New<PlayerTruckRimData>(itemIn(slot), part ? part->As<InventoryColouredPartData>().ColorHexCode : "");
    };

    using enum PartSlot;
    MultiplayerTruck look{truck.ItemId(),     itemIn(Paint),      rimIn(RimFrontLine),      rimIn(RimFrontCover),
                          rimIn(RimFrontHub), rimIn(RimFrontNut), rimIn(RimBackLine),       rimIn(RimBackCover),
                          rimIn(RimBackHub),  rimIn(RimBackNut),  itemIn(AccessoryConsole), itemIn(AccessoryWindow)};
    look.barBull->ItemId = itemIn(BarBull);
    look.barHigh->ItemId = itemIn(BarHigh);
    look.barLow->ItemId = itemIn(BarLow);
    look.barMulti->ItemId = itemIn(BarMulti);
    look.barVisor->ItemId = itemIn(BarVisor);
    look.bodyKit->ItemId = itemIn(BodyKit);
    look.HornItemId = itemIn(Horn);
    return look;
}

}  // namespace

RandomPlayerAIResponse GetRoomPlayers(Call& call, const RandomPlayerAIRequest& request) {
    const auto isSmall = [](int number) { return number >= -1 && number <= LargestNumberInRoom; };
    Require(request.randomPlayerList.size() <= MostCandidates, Why::Limit);
    Require(isSmall(request.FirstIndex) && isSmall(request.ActorNumber), Why::Limit);

    RandomPlayerAIResponse reply;
    for (const Shared<RandomPlayer>& candidate : request.randomPlayerList) {
        const std::unique_ptr<Player> other = call.directory.Load(candidate->PlayFabId);
        if (!other) continue;
        const Owned* truck = other->Find(other->general->SelectedTruckInstanceId, ItemClass::Truck);
        const Owned* character = other->Find(other->general->CharacterId, ItemClass::Character);
        if (!truck || !character) continue;
        const int index = request.FirstIndex + int(reply.playerOnlineInstanceList.size());
        reply.playerOnlineInstanceList.push_back(New<PlayerOnlineInstance>(index, request.ActorNumber + index,
                                                                           other->id, other->GetAccount().displayName,
                                                                           truck->Id(), character->Id()));
    }
    return reply;
}

MultiplayerTruckCharacterResponse GetRoomPlayerLook(Call& call, const MultiplayerTruckCharacterRequest& request) {
    const std::unique_ptr<Player> loaded = call.directory.Load(request.PlayFabId);
    Player& other = Found(loaded);
    return {other.id, New<MultiplayerCharacter>(other.Own(request.CharacterInstanceId, ItemClass::Character).ItemId()),
            Share(LookOf(other, other.Own(request.TruckInstanceId, ItemClass::Truck)))};
}

}  // namespace server
