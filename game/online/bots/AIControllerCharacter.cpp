#include "game/online/bots/AIControllerCharacter.h"

#include "game/core/events/GamePlay.h"
#include "game/online/AIManager.h"
#include "game/online/Serializers.h"
#include "game/vehicle/driver/CharacterController.h"
#include "game/vehicle/records/TruckProperties.h"

namespace game {

using State = AICharacterStateType;

void AIControllerCharacter::Started() {
    constexpr float ShortestWait = 1, LongestWait = 4;  // seconds
    characterController = Owner().Get<CharacterController>();
    characterController->SetKinematic(false);
    Start(WaitStart(Dice().Range(ShortestWait, LongestWait)));
}

Routine AIControllerCharacter::WaitStart(float timer) {
    co_await Seconds(timer);
    aiCharacterStateType = State::FindTruck;
}

void AIControllerCharacter::Frame() {
    if (aiCharacterStateType == State::FindTruck) return FindTruck();
    if (aiCharacterStateType == State::GoTruck) GoTruck();
}

void AIControllerCharacter::Physics() {
    if (aiCharacterStateType == State::GoTruck) GoTruckFixed();
}

// A trailer that came after the boarding would never couple.
void AIControllerCharacter::FindTruck() {
    const Shared<PUN_PlayerRuntimeData>& bot = Owner().GetInParents<CharacterSerializer>()->punPlayerRuntimeData;
    const AIManager& bots = *AIManager::Instance;
    const auto truck = bot ? RecordOf(bots.truckAIPoolList, bot->PlayFabId) : nullptr;
    if (!truck || !RecordOf(bots.trailerAIPoolList, bot->PlayFabId)) return;
    multiplayerTruckPool = truck->multiplayerTruckPool;
    aiCharacterStateType = State::GoTruck;
}

void AIControllerCharacter::GoTruck() {
    characterController->inputMoveGlobal = {0, 1};
    if (glm::length(ToDoor()) >= characterController->enterDistance) return;
    aiCharacterStateType = State::EnteredTruck;
    Vant::Events::GamePlay::EnteredTruckAI.Raise(multiplayerTruckPool->PlayFabId);
}

void AIControllerCharacter::GoTruckFixed() {
    constexpr float Damping = 10;  // share of the turn in a second
    Owner().SetRotation(Slerp(Owner().Rotation(), LookRotation(ToDoor(), Axis::Up), Time::PhysicsStep * Damping));
}

Vec3 AIControllerCharacter::ToDoor() const {
    return (multiplayerTruckPool->truckPool->TruckProperties->enterPoint->Position() - Owner().Position()) *
           Vec3(1, 0, 1);
}

}  // namespace game
