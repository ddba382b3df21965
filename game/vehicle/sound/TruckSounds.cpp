#include "game/vehicle/sound/TruckSounds.h"

#include "game/vehicle/physics/MTC_CarControllerV3.h"
#include "game/vehicle/sound/MTC_ESX2.h"
#include "game/vehicle/sound/SoundController.h"
#include "game/vehicle/sound/TruckGoingSound.h"

namespace game {
namespace {

void AddEngine(MTC_CarControllerV3& truck, std::string_view diesel) {
    const auto key = [diesel](const char* ending) { return Concat("engine_", diesel, "_", ending); };
    truck.engineStartClip = Handle<AudioClip>(key("start"));
    truck.engineClipOff = Handle<AudioClip>(key("stop"));
    truck.engineStartClipInCab = Handle<AudioClip>(key("start_cab"));
    truck.engineClipOffInCab = Handle<AudioClip>(key("stop_cab"));

    Object& engine = truck.Owner().AddChild("Engine Sound");
    engine.SetLocalPosition({0, 1.2f, 0});
    LayeredLoops& outside = Object::CreateInactive("Outside", &engine).Add<LayeredLoops>();
    outside.loops = Handle<LoopSet>(key("outside"));
    outside.maxDistance = 160;
    // It falls slowly at first, or the views from behind a trailer would hardly hear it.
    outside.rollOff = {{{0, 1, true}, {0.03f, 1, true}, {0.1f, 0.75f}, {0.2f, 0.5f}, {0.45f, 0.15f}, {1, 0, true}}};
    LayeredLoops& cab = Object::CreateInactive("Cab", &engine).Add<LayeredLoops>();
    cab.loops = Handle<LoopSet>(key("cab"));
    cab.spatialBlend = 0.2f;  // it comes through the whole floor
    cab.doppler = 0;
    for (LayeredLoops* view : {&outside, &cab}) {
        // The controller's scale is driven in its upper half, a diesel between 1000 and 1500.
        view->shareUsed = 0.62f;
        view->bend = 0.6f;
        view->unrest = 0.01f;
    }
    engine.Add<MTC_ESX2>();
}

void AddTyres(Object& sounds) {
    Object& tyres = sounds.AddChild("Rolling");
    AudioSource& source = tyres.Add<AudioSource>();
    source.clip = Handle<AudioClip>("roll_asphalt");
    source.loop = source.playOnStart = true;
    source.volume = 0;
    source.group = SoundGroup::Cab;
    source.spatialBlend = 1;
    source.minDistance = 25;  // where the chase camera hangs
    source.maxDistance = 120;
    tyres.Add<TruckGoingSound>().audioSource = source;
}

}  // namespace

void AddTruckSounds(MTC_CarControllerV3& truck, std::string_view diesel, TruckDriver driver) {
    AddEngine(truck, diesel);
    AddTyres(truck.Owner().AddChild("Road Sounds"));
    if (driver == TruckDriver::Player) truck.Owner().Add<SoundController>();
}

}  // namespace game
