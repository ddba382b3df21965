// The doors of a bus, for controls on its model to call. They are heard, and stay where they are.
#pragma once

#include "engine/object/Object.h"
#include "game/records/Record.h"

namespace game {

/// The parts of each door, and at the same index the pose of each when it is open.
struct Doors {
    std::vector<Ref<Object>> frontDoor, middleDoor, luggageDoor;
    std::vector<Ref<Object>> frontOpenedPoint, middleOpenedPoint, luggageOpenedPoint;
    FIELDS(Doors, frontDoor, middleDoor, luggageDoor, frontOpenedPoint, middleOpenedPoint, luggageOpenedPoint)
};

class BusDoorSystem final : public Component {
public:
    static inline InstanceRef<BusDoorSystem> Instance;

    void OpenFrontDoors() { DoorSoundPlay(); }
    void OpenMiddleDoors() { DoorSoundPlay(); }
    void CloseFrontDoors() { DoorSoundPlay(); }
    void CloseMiddleDoors() { DoorSoundPlay(); }
    /// Luggage doors make no sound.
    void OpenLuggageDoors() {}
    void CloseLuggageDoors() {}
    /// All but those for luggage.
    void OpeneAllDoors();
    void CloseAllDoors();

    /// A sound that is running is left alone.
    void DoorSoundPlay();
    void DoorOpened(const Object& door);
    void DoorClosed(const Object& door);

    Doors _doors;
    Ref<Object> soundDoorPrefab;
    FIELDS(BusDoorSystem, _doors, soundDoorPrefab)

    Ref<Object> soundDoor;
    std::vector<Ref<Object>> TempFrontDoor, TempMiddleDoor, TempLuggageDoor;  // hidden copies in the closed pose

private:
    void Created() override { Instance.LastWins(this); }
    void Started() override;
};

}  // namespace game
