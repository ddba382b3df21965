#include "game/core/events/Spawn.h"
#include "game/core/events/SpawnMultiplayer.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(Registry, EventsOfOneNameInTwoGroupsAreSeparate) {
    TestEngine engine;
    int heard = 0;
    Vant::Events::Spawn::GameTruckSpawned.Add(Object::Create("listener"), [&] { ++heard; });

    Vant::Events::SpawnMultiplayer::GameTruckSpawned.Raise(nullptr);
    EXPECT_EQ(heard, 0);
    Vant::Events::Spawn::GameTruckSpawned.Raise(nullptr);
    EXPECT_EQ(heard, 1);
    EXPECT_STREQ(Vant::Events::SpawnMultiplayer::GameTruckSpawned.Name(), "GameTruckSpawned");
}

}  // namespace
}  // namespace game
