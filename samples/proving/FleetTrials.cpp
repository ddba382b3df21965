#include "game/vehicle/input/CarInputListener.h"
#include "records/rules/WeatherCondition.h"
#include "samples/proving/Trials.h"

namespace game::trials {
namespace {

using Change = std::function<void(RigDriver&)>;

/// A lane change; then the steering wrenched to both sides, and full brakes in the bend.
Task<std::vector<Figure>> Torment(Setup setup, float kmh = 80, Change change = {}) {
    PathErrors errors;
    RigDriver::Worst worst;
    {
        Track track(0);
        RigDriver rig = co_await track.AddRig(setup);
        if (change) change(rig);
        rig.StartAt(kmh);
        errors = co_await Follow(rig, kmh, 250, NextLane);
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
    co_return std::vector{AtMost("lane change off", errors.front, "m", 1), errors.arrival,
                          AtMost("leans", rig.worst.lean, "deg", 12), AtMost("folds", rig.worst.fold, "deg", 45),
                          AtMost("stops in", distance, "m", 90)};
}

/// By the number at the end of its id.
std::string Numbered(std::string_view kind, std::string_view id) { return Concat(kind, ' ', id.substr(id.size() - 3)); }

/// Of a truck as it is bought.
struct Power {
    float shown;                      // as the showroom tells it
    float toEighty;                   // s, with the box behind it
    float uphillLoaded, uphillHeavy;  // km/h
};

Task<Power> TryTruck(content::TruckRow truck) {
    const std::string name = Numbered("truck", truck.id);
    const Setup alone{truck}, loaded{truck, BoxTrailer}, heavy{truck, HeavyTrailer};
    Power power{.shown = truck.engineTorque};
    for (const Setup& setup : {alone, loaded}) {
        const bool tows = setup.trailer.has_value();
        const Pull pull = co_await FullGas(setup);
        if (tows) power.toEighty = pull.toEighty;
        RigDriver::Worst inBend;
        const float cornering = co_await CorneringSpeed(setup, inBend);
        Judge(name + (tows ? " loaded" : " alone"),
              {{"0 to 80 km/h", pull.toEighty, "s", tows ? 8.0f : 6.0f, tows ? 35.0f : 16.0f},
               {"reaches", pull.topSpeed, "km/h", std::min(truck.maxspeed - 5, 105.0f), truck.maxspeed + 1},
               AtMost("80 to 0 km/h", co_await BrakingDistance(setup), "m", tows ? 60 : 45),
               AtLeast("50 m bend to", cornering, "km/h", 55),
               AtMost("leans", inBend.lean, "deg", 10)});
    }
    float fastest = 0;
    power.uphillLoaded = co_await ClimbingSpeed(loaded);
    power.uphillHeavy = co_await ClimbingSpeed(heavy);
    Judge(name + " on hills", {AtLeast("climbs 6 % with 15 t at", power.uphillLoaded, "km/h", 40),
                               AtLeast("with 24 t at", power.uphillHeavy, "km/h", 20),
                               AtLeast("in snow up 13 %", co_await SpeedInSnow(heavy, 0.13f), "km/h", 3),
                               AtMost("creeps on 8 %", co_await Creep(heavy, 0.08f, 0, fastest), "mm", 5)});
    Judge(name + " tormented", co_await Torment(loaded));

    const Setup upgraded{.truck = truck, .trailer = BoxTrailer, .isUpgraded = true};
    const Pull pull = co_await FullGas(upgraded);
    std::vector<Figure> figures = co_await Torment(upgraded);
    figures.push_back({"0 to 80 km/h", pull.toEighty, "s", 4, power.toEighty * 0.9f});
    figures.push_back(AtLeast("reaches", pull.topSpeed, "km/h", truck.maxspeed + 20));
    Judge(name + " upgraded", figures);
    co_return power;
}

/// Who pays for power is never left behind by somebody who has less of it.
void JudgePower(const std::vector<Power>& fleet) {
    float slower = 0, slowerLoaded = 0, slowerHeavy = 0;
    for (const Power& weak : fleet) {
        for (const Power& strong : fleet) {
            if (strong.shown <= weak.shown) continue;
            slower = std::max(slower, strong.toEighty / weak.toEighty - 1);
            slowerLoaded = std::max(slowerLoaded, weak.uphillLoaded / strong.uphillLoaded - 1);
            slowerHeavy = std::max(slowerHeavy, weak.uphillHeavy / strong.uphillHeavy - 1);
        }
    }
    Judge("a truck with more power", {AtMost("to 80 km/h takes longer by", 100 * slower, "%", 2),
                                      AtMost("climbs slower with 15 t by", 100 * slowerLoaded, "%", 2),
                                      AtMost("with 24 t by", 100 * slowerHeavy, "%", 2)});
}

Change OfEveryWheel(std::function<void(Wheel&)> change) {
    return [=](RigDriver& rig) { rig.truck->Owner().ForEachInChildren<Wheel>(change); };
}

Change In(WeatherCondition weather) {
    return [=](RigDriver& rig) { rig.DriveIn(weather); };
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
        {"rain", In(WeatherCondition::Rainy)},
        {.name = "snow, 60 km/h", .change = In(WeatherCondition::Snowy), .kmh = 60},
        {"tyre forces at the ground", OfEveryWheel([](Wheel& wheel) { wheel.forceAppPointDistance = 0; })},
        {"dampers halved", OfEveryWheel([](Wheel& wheel) { wheel.spring.damper /= 2; })},
        {"dampers doubled", OfEveryWheel([](Wheel& wheel) { wheel.spring.damper *= 2; })},
        {"brakes 10000", [](RigDriver& rig) { rig.truck->brakeTorque = 10000; }},
        {"brakes 25000", [](RigDriver& rig) { rig.truck->brakeTorque = 25000; }},
    };
    for (const Variation& variation : variations) {
        const Setup setup{.trailer = content::TrailerRow{BoxTrailer.id, variation.trailerMass, 1}};
        Judge(variation.name, co_await Torment(setup, variation.kmh, variation.change));
    }
}

/// Full brakes on snow.
Routine AntiLock() {
    float locked[2] = {}, distance = 0;
    for (const bool hasIt : {false, true}) {
        Track track(0);
        RigDriver rig = co_await track.AddRig({});
        rig.DriveIn(WeatherCondition::Snowy);
        rig.truck->ABS = hasIt;
        rig.StartAt(60);
        co_await rig.Go(1, [&] { rig.HoldSpeed(60); });
        const Vec3 from = rig.Front();
        const Wheel& wheel = rig.truck->FrontLeftWheelCollider->wheelCollider();
        rig.truck->gasInput = 0;
        rig.truck->brakeInput = BrakePressure;
        const float seconds = co_await rig.GoUntil([&] { return rig.Speed() < 10; },
                                                   [&] { locked[hasIt] += wheel.Rpm() < 1 ? Time::Delta() : 0; });
        locked[hasIt] *= 100 / seconds;
        distance = glm::distance(rig.Front(), from);
    }
    Judge("anti-lock on snow", {AtLeast("without it a wheel stands", locked[false], "%", 70),
                                AtMost("with it", locked[true], "%", 50), AtMost("60 to 10 km/h", distance, "m", 60)});
}

Routine FullGasInABend(content::TruckRow truck) {
    Track track(0);
    RigDriver rig = co_await track.AddRig({.truck = truck, .trailer = BoxTrailer, .isUpgraded = true});
    rig.StartAt(20);
    rig.truck->steerInput = 0.5f;
    rig.truck->gasInput = 1;
    co_await rig.Go(15);
    Judge(Numbered("full gas in a bend, upgraded", truck.id),
          {AtLeast("reaches", rig.Speed(), "km/h", 50), AtMost("leans", rig.worst.lean, "deg", 12),
           AtMost("folds", rig.worst.fold, "deg", 45)});
}

/// Their upgrades strengthen the steering helper, and so the same lock turns the rig further.
Routine TyresAndSuspension(const char* name, Setup setup) {
    const auto best = [](RigDriver& rig) { rig.truck->steerHelperLinearVelStrength = 1; };
    float aside[2];
    for (const bool isUpgraded : {false, true}) {
        Track track(0);
        RigDriver rig = co_await track.AddRig(setup);
        if (isUpgraded) best(rig);
        rig.StartAt(70);
        rig.truck->steerInput = 1;
        co_await rig.Go(3, [&] { rig.HoldSpeed(70); });
        aside[isUpgraded] = rig.Front().x;
    }
    std::vector<Figure> figures = co_await Torment(setup, 80, best);
    figures.push_back(AtLeast("turns in further by", aside[true] - aside[false], "m", 1));
    Judge(name, figures);
}

}  // namespace

Routine AcrossTheFleet() {
    std::vector<Power> fleet;
    for (const content::TruckRow& truck : content::TruckRows) fleet.push_back(co_await TryTruck(truck));
    JudgePower(fleet);
    for (const content::TrailerRow& trailer : content::TrailerRows)
        Judge(Concat("light truck, ", trailer.id.substr(sizeof "trailer")), co_await Torment({LightTruck, trailer}));
    co_await Variations();
    co_await AntiLock();
    for (const content::TruckRow& truck : content::TruckRows) co_await FullGasInABend(truck);
    co_await TyresAndSuspension("best tyres and springs, alone", {});
    co_await TyresAndSuspension("best tyres and springs, loaded", {.trailer = BoxTrailer});
}

}  // namespace game::trials
