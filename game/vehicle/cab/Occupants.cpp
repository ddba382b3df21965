// Whom InteriorSystem seats: the driver and a hitch-hiker.
#include "engine/assets/Template.h"
#include "game/vehicle/cab/InteriorSystem.h"
#include "game/vehicle/driver/CharacterManager.h"
#include "game/vehicle/driver/Posing.h"
#include "game/vehicle/records/TruckProperties.h"
#include "game/world/EnvironmentManagerGame.h"
#include "game/world/HitchHikingPerson.h"

namespace game {
namespace {

void SetSeated(const CharacterPrefab& driver, bool seated) {
    driver.character->Owner().SetActive(!seated);
    driver.sittingCharacter->Owner().SetActive(seated);
}

CharacterPrefab& SeatCopyOf(const CharacterPrefab& model, const TruckProperties& cab) {
    // Its walking body must not wake up inside the truck, not even for a moment.
    Object& wings = Object::CreateInactive("Wings");
    Object& copy = model.Owner().Copy(&wings);
    CharacterPrefab& driver = *copy.Get<CharacterPrefab>();
    IKControl& hands = *driver.sittingCharacter->Owner().Get<IKControl>();
    hands.steeringWheel = cab.lowIntSteeringWheel;
    hands.lWindow = cab.LWindow;
    if (driver.character->characterCamera) driver.character->characterCamera->SetActive(false);
    SetSeated(driver, true);

    copy.SetLocalPose({}, {1, 0, 0, 0});
    copy.SetActive(true);
    copy.SetParent(cab.driverTransform.Get(), Keep::LocalPose);
    Destroy(wings);
    return driver;
}

}  // namespace

void InteriorSystem::TruckEnter() {
    const auto& manager = CharacterManager::Instance;
    if (!manager || !manager->currentCharacter) return;
    Seat(*manager->currentCharacter);
    manager->currentSittingCharacter = tmpLowDriver;
}

void InteriorSystem::Seat(const CharacterPrefab& driver) {
    if (!tmpLowDriver) tmpLowDriver = SeatCopyOf(driver, *_truckProperties);
    SetSeated(*tmpLowDriver, true);
}

void InteriorSystem::TruckExit() {
    _truckProperties->enterPoint->SetActive(true);
    // The model that the copy was made of does the walking: a second walker would stand in the cab.
    if (tmpLowDriver) tmpLowDriver->sittingCharacter->Owner().SetActive(false);
}

void InteriorSystem::HitchhikingEnter(int id) {
    const auto& environment = EnvironmentManagerGame::Instance;
    if (!environment || id < 1 || id > std::ssize(environment->hitchHikingSittingPersons)) return;
    HitchhikingExit();
    const Placement seat{.parent = _truckProperties->hitchhikingTransform};
    Object* figure = InstantiateNow(environment->hitchHikingSittingPersons[id - 1], seat);
    if (!figure) return;
    tmpHitchPrefab = figure->GetOrAdd<HitchHikingPerson>();
    tmpHitchPrefab->personID = id;
    tmpHitchPrefab->price = 2000;
}

void InteriorSystem::HitchhikingExit() {
    if (tmpHitchPrefab) Destroy(tmpHitchPrefab->Owner());
}

}  // namespace game
