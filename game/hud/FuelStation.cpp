#include "game/hud/FuelStation.h"

#include "engine/assets/Template.h"
#include "game/core/events/GamePlay.h"
#include "game/vehicle/Circumstances.h"
#include "game/vehicle/driver/CharacterManager.h"
#include "game/vehicle/physics/MTC_CarControllerV3.h"
#include "game/vehicle/records/TruckProperties.h"

namespace game {

using namespace Vant::Events;

REGISTER_COMPONENT(FuelStation);

void FuelStation::Enabled() {
    Listen(GamePlay::FuelArea, [this] { gasIcon->SetActive(false); });
    Listen(GamePlay::FuelInfoClose, [this] { gasIcon->SetActive(true); });
    Listen<&FuelStation::FuelBreakGiveHand>(GamePlay::FuelLoadBreak);
}

Routine FuelStation::FuelGiveHand() {
    const Handle<Template> arrow = co_await Handle<Template>("TruckFuelPointArrow");
    if (arrow && PlayerTruck()) _truckFuelPoint = arrow->Make({.parent = PlayerTruck()->scp->carFuelTransform});
    HandOver();
}

Routine FuelStation::PumpForHandWait() {
    constexpr float ReachSeconds = 2.4f;
    co_await Seconds(ReachSeconds);
    HandOver();
}

void FuelStation::HandOver() {
    const Ref<CharacterPrefab>& driver = CharacterManager::Instance->currentCharacter;
    if (!onlyPump || !driver || firstParent) return;
    firstParent = onlyPump->Parent();
    firstPosition = onlyPump->LocalPosition();
    firstRotation = onlyPump->LocalRotation();
    onlyPump->SetParent(driver->character->rightHand.Get(), Keep::LocalPose);
    onlyPump->SetLocalPose({}, Euler(0, 0, 0));
    fuelGiveTransform->SetActive(false);
}

void FuelStation::FuelBreakGiveHand() {
    Destroy(_truckFuelPoint);
    const Ref<Object> holder = std::exchange(firstParent, nullptr);
    if (!holder || !onlyPump) return;
    onlyPump->SetParent(holder.Get(), Keep::LocalPose);
    onlyPump->SetLocalPose(firstPosition, firstRotation);
    if (fuelGiveTransform) fuelGiveTransform->SetActive(true);
}

}  // namespace game
