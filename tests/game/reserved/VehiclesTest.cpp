#include "engine/assets/Assets.h"
#include "engine/sound/AudioSource.h"
#include "game/reserved/Vehicles.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(BusDoorSystem, IsHeardExceptForLuggageDoors) {
    TestEngine engine;
    Object& sound = Object::CreateInactive("Door Sound");
    sound.Add<AudioSource>().clip = Service<Assets>().LoadNow<AudioClip>("truck_door");
    Object& bus = Object::Create("Bus");
    BusDoorSystem& doors = bus.Add<BusDoorSystem>();
    doors.soundDoorPrefab = sound;
    doors._doors.frontDoor = {bus.AddChild("Leaf")};
    engine.RunFrames();
    ASSERT_EQ(doors.TempFrontDoor.size(), 1);
    EXPECT_FALSE(doors.TempFrontDoor[0]->IsActiveSelf());
    doors.OpenLuggageDoors();
    EXPECT_FALSE(doors.soundDoor->Get<AudioSource>()->IsPlaying());
    doors.OpeneAllDoors();
    EXPECT_TRUE(doors.soundDoor->Get<AudioSource>()->IsPlaying());
}

}  // namespace
}  // namespace game
