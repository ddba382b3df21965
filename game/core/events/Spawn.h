// Events: spawned trucks, trailers, characters and drop points.
#pragma once

#include "game/core/Registry.h"

namespace engine {
class Object;
}  // namespace engine

namespace game {
struct CharacterPool;
struct CustomizationBarPool;
struct TrailerPool;
struct TruckPool;
}  // namespace game

namespace game::Vant::Events::Spawn {

EVENT(MenuTruckSpawned, Shared<TruckPool>);
EVENT(ShowroomTruckSpawned, Shared<TruckPool>);
EVENT(ShowroomCharacterSpawned, Shared<CharacterPool>);
EVENT(MyTrucksTruckSpawned, Shared<TruckPool>);
EVENT(MyTrucksTruckCustomizeSpawned, Shared<TruckPool>);
EVENT(MyTrucksTruckCustomizeBarBullSpawned, Shared<CustomizationBarPool>);
EVENT(GameTruckSpawned, Shared<TruckPool>);
EVENT(GameTrailerSpawned, Shared<TrailerPool>);
EVENT(GameCharacterSpawned, Shared<CharacterPool>);
EVENT(GameDropSpawned, Ref<Object>);
EVENT(GameTravelDeliveryDropSpawned, Ref<Object>);

}  // namespace game::Vant::Events::Spawn
