// Everything that the game asks of a rig. Each judges what it has measured.
#pragma once

#include "samples/proving/Trial.h"

namespace game::trials {

Routine OnTheRoad();
Routine InTheYard();
Routine OnEveryGround();
/// Against rails and walls and over kerbs of a real cell.
Routine BesideTheRoad();
/// Every truck, every trailer, and one number changed at a time.
Routine AcrossTheFleet();

// Measured for one truck in detail, and for all of them in short.

struct Pull {
    float toEighty, topSpeed;  // s, km/h
};

Task<float> BrakingDistance(Setup setup);
Task<Pull> FullGas(Setup setup);
/// km/h up a hill of 6 %.
Task<float> ClimbingSpeed(Setup setup);
/// km/h half a minute after it has pulled away uphill on a road under snow.
Task<float> SpeedInSnow(Setup setup, float grade);
/// Round a bend of 50 m, faster and faster: the km/h at which it leaves its lane.
Task<float> CorneringSpeed(Setup setup, RigDriver::Worst& worst);
/// Millimetres in a minute with the hand brake on.
Task<float> Creep(Setup setup, float grade, float heading, float& fastest);

}  // namespace game::trials
