// Events: bot drivers of online rooms.
#pragma once

#include "game/core/Registry.h"

namespace game {
struct PUN_PlayerRuntimeData;
}  // namespace game

namespace game::Vant::Events::AI {

EVENT(RandomPlayerAI, int, int, int);  // firstIndex, actorNumber, playerAICount
EVENT(AIPropertiesUpdate, Shared<PUN_PlayerRuntimeData>);

}  // namespace game::Vant::Events::AI
