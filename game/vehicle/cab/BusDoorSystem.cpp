#include "game/vehicle/cab/BusDoorSystem.h"

#include "engine/object/Log.h"
#include "engine/sound/AudioSource.h"

namespace game {

REGISTER_COMPONENT(BusDoorSystem);

namespace {

std::vector<Ref<Object>> HiddenCopies(std::span<const Ref<Object>> parts) {
    std::vector<Ref<Object>> copies;
    for (const Ref<Object>& part : parts) {
        copies.push_back(part->Copy(part->Parent()));
        copies.back()->SetActive(false);
    }
    return copies;
}

}  // namespace

void BusDoorSystem::Started() {
    if (!soundDoorPrefab) {
        LOG_ERROR("The doors of \"", Owner().name, "\" have no sound");
        return SetEnabled(false);
    }
    soundDoor = soundDoorPrefab->Copy(&Owner());
    soundDoor->SetLocalPose({}, {1, 0, 0, 0});
    soundDoor->SetActive(true);
    if (AudioSource* source = soundDoor->Get<AudioSource>()) source->SetEnabled(true);
    TempFrontDoor = HiddenCopies(_doors.frontDoor);
    TempMiddleDoor = HiddenCopies(_doors.middleDoor);
    TempLuggageDoor = HiddenCopies(_doors.luggageDoor);
}

void BusDoorSystem::OpeneAllDoors() {
    OpenFrontDoors();
    OpenMiddleDoors();
}

void BusDoorSystem::CloseAllDoors() {
    CloseFrontDoors();
    CloseMiddleDoors();
}

void BusDoorSystem::DoorSoundPlay() {
    AudioSource* source = soundDoor ? soundDoor->Get<AudioSource>() : nullptr;
    if (source && !source->IsPlaying()) source->Play();
}

void BusDoorSystem::DoorOpened(const Object& door) { LOG_INFO("DOOROPENED -- ", door.name); }
void BusDoorSystem::DoorClosed(const Object& door) { LOG_INFO("DOORCLOSED -- ", door.name); }

}  // namespace game
