// A baked truck of the player's on a plain, under a sky.
#pragma once

#include "game/cameras/VantCameraType.h"
#include "game/vehicle/assembly/Assembly.h"
#include "game/vehicle/physics/MTC_CarControllerV3.h"
#include "game/vehicle/records/TruckProperties.h"
#include "game/vehicle/trailer/TrailerTruck.h"
#include "tests/support/TestEngine.h"

namespace game {

class CabTest : public testing::Test {
protected:
    CabTest();

    /// In place of the last one.
    void Board(std::string_view id = content::TruckRows[0].id);
    Object& AddBot();
    TrailerTruck& AddTrailer(Vec3 ground);
    TrailerTruck& Couple();
    void LookFrom(VantCameraType kind);

    template <class T>
    T& Part() const {
        return *truck->Owner().Get<T>();
    }
    /// Those of the named parts that are to be seen, with a space after each.
    static std::string Shown(const Object& model, std::initializer_list<std::string_view> names);

    template <class T>
    T Await(Task<T> task) {
        std::optional<T> result;
        StartRoutine(AsRoutine([&]() -> Routine { result = co_await std::move(task); }));
        EXPECT_TRUE(engine.RunUntil([&] { return result.has_value(); }, 600));
        return *result;
    }

    TestEngine engine;
    Ref<Object> managers;
    Ref<TruckProperties> truck;
};

}  // namespace game
