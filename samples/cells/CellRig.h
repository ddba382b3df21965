// A truck with a trailer on the roads of a cell, driven by keys or along a route.
#pragma once

#include "samples/cells/visit/CellVisit.h"
#include "samples/proving/RigDriver.h"

namespace samples {

class CellRig {
public:
    /// Coupled, with its engine running. Throws InputError if the fleet has not been baked.
    static Task<CellRig> Bring(RoadPose pose);

    RoadPose Pose() const { return {driver.Front(), driver.truck->rigid->Rotation()}; }
    /// -1 to 1: ahead or back, left or right. The pedal brakes until the rig stands, and then drives the other way.
    void Drive(float pedal, float wheel);
    /// At road speed, slower before bends. Gives the metres at which it ended or came to a stop.
    Task<float> Follow(const LaneRoute& route, float from, float to);

    game::RigDriver driver;
    float furthestFromLane = 0;
};

}  // namespace samples
