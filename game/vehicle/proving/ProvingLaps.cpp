// The proving ground driven by a programme: its trials and its tour.
#include "game/core/events/UIGamePlay.h"
#include "game/spawn/SpawnManager.h"
#include "game/vehicle/Circumstances.h"
#include "game/vehicle/proving/ProvingGround.h"
#include "game/vehicle/proving/Trial.h"
#include "game/vehicle/trailer/TrailerTruck.h"

namespace game {

using namespace Vant::Events;
using namespace content::proving;

RigDriver ProvingGround::Driver() const {
    const SpawnManager& spawner = *SpawnManager::Instance;
    return {*spawner.currentTruckPool, PlayerTruck()->HasTrailer() ? spawner.currentTrailerPool.get() : nullptr};
}

Routine ProvingGround::BackUnderTheTrailer() {
    PutRig(TruckStart);
    RigDriver rig = Driver();
    UIGamePlay::StartEngine.Raise();
    UIGamePlay::ChangeDirection.Raise(-1);
    co_await rig.GoUntil([&] { return rig.truck->HasTrailer(); },
                         [&] {
                             rig.truck->steerInput = 0.3f * DeltaAngle(0, rig.truck->Owner().WorldEuler().y);
                             rig.HoldSpeed(-4);
                         },
                         40);
    UIGamePlay::GasUp.Raise();
    UIGamePlay::BrakeDown.Raise();
}

Routine ProvingGround::Park(Parkmode mode) {
    ChooseParkmode(mode);
    const Place target = BayOf(mode);
    if (mode != Parkmode::skipParking) {
        const Vec3 ahead = target.Position() + target.Rotation() * Vec3(2.5f, 0, 42);
        PutRig({ahead.x, ahead.z, target.heading + 6});
        UIGamePlay::ChangeDirection.Raise(-1);
    }
    RigDriver rig = Driver();
    co_await rig.GoUntil([&] { return delivered.has_value(); },
                         [&] {
                             if (mode != Parkmode::skipParking) rig.BackAlong(target.Position(), target.Rotation());
                         },
                         60);
    UIGamePlay::GasUp.Raise();
    UIGamePlay::BrakeDown.Raise();
}

Routine ProvingGround::Cruise(Place from, float kmh, float seconds) {
    PutRig(from);
    UIGamePlay::ChangeDirection.Raise(0);
    RigDriver rig = Driver();
    co_await rig.Go(0.5f);
    rig.StartAt(kmh);
    co_await rig.Go(seconds, [&] {
        rig.SteerTo({from.x, rig.Front().y, rig.Front().z + 15});
        rig.HoldSpeed(kmh);
    });
}

Routine ProvingGround::Trials() {
    using trials::AtLeast, trials::AtMost;
    PlayerControlSettings().ControlType = ControlType::Arrows;  // the wheel on the screen would steer, too
    const std::pair<Parkmode, TrailerDeliveryType> deliveries[] = {
        {Parkmode::reverseParking, TrailerDeliveryType::Full},
        {Parkmode::perpendicularParking, TrailerDeliveryType::Close},
        {Parkmode::skipParking, TrailerDeliveryType::Fast}};
    for (const auto& [mode, wanted] : deliveries) {
        const double start = Time::Now();
        co_await BackUnderTheTrailer();
        co_await Seconds(3.5f);
        const Ref<Object> trailer = SpawnManager::Instance->currentTrailerPool->Root();
        if (PlayerTruck()->HasTrailer()) co_await Park(mode);
        const bool wasDelivered = delivered == wanted;
        const Vec3 off = (trailer->Position() - BayOf(mode).Position()) * Vec3(1, 0, 1);
        const auto seconds = float(Time::Now() - start);

        UIGamePlay::ChangeDirection.Raise(0);
        UIGamePlay::LeftRightInputUp.Raise();
        UIGamePlay::GasDown.Raise();
        co_await Seconds(4);
        trials::Judge(NameOf(mode),
                      {AtLeast(Concat("delivered as ", NameOf(wanted)), wasDelivered, "times", 1),
                       AtMost("off the mark", glm::length(off), "m", 1.2f), AtMost("takes", seconds, "s", 80),
                       AtLeast("truck leaves at", PlayerTruck()->speed, "km/h", 15)});
        UIGamePlay::GasUp.Raise();
        PutRig(OvalStart);
        co_await Seconds(1);
    }
}

Routine ProvingGround::Tour() {
    co_await Seconds(1);
    co_await Picture("proving-yard");
    PlayerControlSettings().ControlType = ControlType::Arrows;
    co_await BackUnderTheTrailer();
    co_await Seconds(1.5f);
    co_await Picture("proving-coupling");
    co_await Seconds(2);

    const std::tuple<const char*, Place, float, float> views[] = {
        {"proving-oval", OvalStart, 70, 2}, {"proving-slalom", SlalomStart, 30, 2.5f},
        {"proving-hill", HillFoot, 50, 4},  {"proving-uneven", UnevenStart, 25, 6},
        {"proving-town", TownStart, 25, 5},
    };
    for (const auto& [name, place, kmh, seconds] : views) {
        co_await Cruise(place, kmh, seconds);
        co_await Picture(name);
    }
    SetHour(23);
    co_await Seconds(0.5f);
    co_await Picture("proving-night");
    SetHour(18.2f);
    co_await Park(Parkmode::reverseParking);
    co_await Seconds(1.5f);
    co_await Picture("proving-parked");
}

}  // namespace game
