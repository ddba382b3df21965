// A diesel engine as it sounds: pulses by crank angle, sent through pipes and a block that have fixed resonances.
#pragma once

#include <string>

#include "content/sounds/Track.h"

namespace content::sounds {

struct Diesel {
    std::string name;
    std::vector<int> manifold;  // for each cylinder in firing order: which of two exhaust pipes takes its gas
    double idleRpm;
    double topRpm;

    double pipeLength = 3.2;      // metres
    double mufflerHertz = 420;    // what gets past the muffler is dull
    double openShare = 0.1;       // of the exhaust that passes the muffler unchanged
    double pipeContrast = 0.15;   // between the two pipes, in force and length
    double pipeEcho = 0.3;        // of a pulse at the open end; a strong one answers some speeds with half orders
    double cylinderSpread = 0.2;  // how much the cylinders differ; gives the half orders
    double bark = 1.5;            // saturation of the exhaust under load
    double valveTicks = 0.3;      // against the knock of combustion
    double gearTeeth = 43;        // the timing gears whine at teeth × half the engine speed
    double turboTopHertz = 2300;  // at top speed and full load
    double size = 1;              // of the castings; 1 is 13 litres, smaller ones ring higher
    uint32_t castings = 100;      // no two engines ring alike

    // How loud each part is at 1500 rpm and full load, in dB; the sum is levelled afterwards.
    double exhaust = -2;
    double block = -3;
    double intake = -14;
    double gears = -26;
    double fan = -16;
    double turbo = -16;  // at its highest speed, against the whole engine at its own
};

/// An engine at a steady speed: rings with a whole number of cycles (two turns each) that start at crank angle 0.
struct DieselRings {
    int cycles;
    Track outside, cab;
};

DieselRings RunDiesel(const Diesel& diesel, double rpm, bool pulling);

/// Its turbo at its highest speed. That one keeps a time of its own, so it is no part of the rings.
Track SpinTurbo(const Diesel& diesel);

}  // namespace content::sounds
