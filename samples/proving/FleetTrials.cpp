#include "samples/proving/Trials.h"

namespace game::trials {
namespace {

using Change = std::function<void(RigDriver&)>;

/// A lane change; then the steering wrenched to both sides, and full brakes in the bend.
Task<std::vector<Figure>> Torment(Setup setup, float kmh = 80, Change change = {}) {
    float offPath = 0;
    RigDriver::Worst worst;
    {
        Track track(0);
        RigDriver rig = co_await track.AddRig(setup);
        if (change) change(rig);
        rig.StartAt(kmh);
        offPath = (co_await Follow(rig, kmh, 250, NextLane)).front;
        worst = rig.worst;
    }
    Track track(0);
    RigDriver rig = co_await track.AddRig(setup);
    if (change) change(rig);
    rig.worst = worst;
    rig.StartAt(kmh);
    for (const float steering : {1.0f, -1.0f}) {
        rig.truck->steerInput = steering;
        co_await rig.Go(1.5f);
    }
    rig.truck->steerInput = 0.5f;
    const float distance = co_await rig.BrakeToAStop();
    co_return std::vector{AtMost("lane change off", offPath, "m", 1), AtMost("leans", rig.worst.lean, "deg", 12),
                          AtMost("folds", rig.worst.fold, "deg", 45), AtMost("stops in", distance, "m", 90)};
}

/// By the number at the end of its id.
std::string Numbered(std::string_view kind, std::string_view id) { return Concat(kind, ' ', id.substr(id.size() - 3)); }

Routine TryTruck(content::TruckRow truck) {
    const std::string name = Numbered("truck", truck.id);
    const Setup alone{truck}, loaded{truck, BoxTrailer}, heavy{truck, HeavyTrailer};
    for (const Setup& setup : {alone, loaded}) {
        const bool tows = setup.trailer.has_value();
        const Pull pull = co_await FullGas(setup);
        RigDriver::Worst inBend;
        const float cornering = co_await CorneringSpeed(setup, inBend);
        Judge(name + (tows ? " loaded" : " alone"),
              {{"0 to 80 km/h", pull.toEighty, "s", tows ? 12.0f : 6.0f, tows ? 35.0f : 16.0f},
               {"reaches", pull.topSpeed, "km/h", std::min(truck.maxspeed - 5, 105.0f), truck.maxspeed + 1},
               AtMost("80 to 0 km/h", co_await BrakingDistance(setup), "m", tows ? 60 : 45),
               AtLeast("50 m bend to", cornering, "km/h", 55),
               AtMost("leans", inBend.lean, "deg", 10)});
    }
    float fastest = 0;
    Judge(name + " on hills", {AtLeast("climbs 6 % with 15 t at", co_await ClimbingSpeed(loaded), "km/h", 40),
                               AtLeast("with 24 t at", co_await ClimbingSpeed(heavy), "km/h", 20),
                               AtMost("creeps on 8 %", co_await Creep(heavy, 0.08f, 0, fastest), "mm", 5)});
    Judge(name + " tormented", co_await Torment(loaded));
}

Change OfEveryWheel(std::function<void(Wheel&)> change) {
    return [=](RigDriver& rig) { rig.truck->Owner().ForEachInChildren<Wheel>(change); };
}

Change Grip(float share) {
    return OfEveryWheel([=](Wheel& wheel) {
        wheel.forwardFriction.stiffness *= share;
        wheel.sidewaysFriction.stiffness *= share;
    });
}

Routine Variations() {
    struct Variation {
        const char* name;
        Change change;
        float trailerMass = BoxTrailer.mass;
        float kmh = 80;
    };
    const auto raiseCargo = [](RigDriver& rig) {
        Object& centre = *rig.trailer->Owner().Find("COM");
        centre.SetLocalPosition(centre.LocalPosition() + Axis::Up * 0.5f);
    };
    const Variation variations[] = {
        {"trailer empty, 5 t", {}, 5000},
        {"trailer 30 t", {}, 30000},
        {"cargo 0.5 m higher", raiseCargo},
        {"rain, grip 0.7", Grip(0.7f)},
        {.name = "snow, grip 0.4, 60 km/h", .change = Grip(0.4f), .kmh = 60},
        {"tyre forces at the ground", OfEveryWheel([](Wheel& wheel) { wheel.forceAppPointDistance = 0; })},
        {"dampers halved", OfEveryWheel([](Wheel& wheel) { wheel.spring.damper /= 2; })},
        {"dampers doubled", OfEveryWheel([](Wheel& wheel) { wheel.spring.damper *= 2; })},
        {"brakes 10000", [](RigDriver& rig) { rig.truck->brakeTorque = 10000; }},
        {"brakes 25000", [](RigDriver& rig) { rig.truck->brakeTorque = 25000; }},
        {"no anti-lock", [](RigDriver& rig) { rig.truck->ABS = false; }},
        {"engine 20000", [](RigDriver& rig) { rig.truck->engineTorque = 20000; }},
        {"steering helper at its strongest", [](RigDriver& rig) { rig.truck->steerHelperLinearVelStrength = 1; }},
    };
    for (const Variation& variation : variations) {
        const Setup setup{.trailer = content::TrailerRow{BoxTrailer.id, variation.trailerMass, 1}};
        Judge(variation.name, co_await Torment(setup, variation.kmh, variation.change));
    }
}

}  // namespace

Routine AcrossTheFleet() {
    for (const content::TruckRow& truck : content::TruckRows) co_await TryTruck(truck);
    for (const content::TrailerRow& trailer : content::TrailerRows)
        Judge(Concat("light truck, ", trailer.id.substr(sizeof "trailer")), co_await Torment({LightTruck, trailer}));
    co_await Variations();
}

}  // namespace game::trials
