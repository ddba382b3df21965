// A plain with the player's truck on it, made of bare anchors.
#pragma once

#include "game/vehicle/assembly/Assembly.h"
#include "game/vehicle/physics/MTC_CarControllerV3.h"
#include "game/vehicle/trailer/TrailerTruck.h"
#include "tests/support/TestEngine.h"

namespace game {

class VehicleTest : public testing::Test {
protected:
    static constexpr content::TruckRow Row{"plain truck", 7500, 110, 7000, "nordic"};
    static constexpr Vec3 Hitch{0, content::CouplingHeight, -3.4f};

    VehicleTest();

    static Object& TruckModel(Vec3 position = {});
    static Object& TrailerModel(Vec3 kingPin, float heading = 0);
    static MTC_CarControllerV3& AddTruck(Vec3 position = {}, TruckDriver driver = TruckDriver::Player);
    static TrailerTruck& AddTrailer(Vec3 kingPin, float heading = 0);
    /// A new truck for the player, with the driver in it and the engine running.
    MTC_CarControllerV3& Board();
    /// Behind the player's truck.
    TrailerTruck& Couple();

    /// Appends the name to `heard` whenever the event is raised.
    template <class... Payload>
    void Overhear(Event<Payload...>& event, std::string name) {
        event.Add(*managers, [this, name] { heard += name + " "; });
    }

    TestEngine engine;
    Ref<Object> managers;
    std::string heard;
};

}  // namespace game
