// Gives the lamps of a model their flares, and hands them to the components that switch them.
#include "engine/render/MeshRenderer.h"
#include "game/vehicle/assembly/Assembly.h"
#include "game/vehicle/assembly/Parts.h"
#include "game/vehicle/lights/Lamps.h"
#include "game/vehicle/lights/LightsController.h"
#include "game/vehicle/lights/TrailerLights.h"
#include "game/vehicle/physics/MTC_CarControllerV3.h"
#include "game/vehicle/trailer/TrailerTruck.h"

namespace game::assembly {
namespace {

using enum LensFlareBrightness::LensType;

struct FlareLook {
    LensFlareBrightness::LensType type;
    Color color;
    float size;       // m
    float openAngle;  // degrees
};

constexpr FlareLook HeadLamp{front, Color::Hex(0xFFF1DA), 0.85f, 230};
constexpr FlareLook BrakeLamp{brake, Color::Hex(0xFF1C0E), 0.5f, 250};
constexpr FlareLook ReversingLamp{reverse, Color::Hex(0xFFF8EC), 0.42f, 240};
constexpr FlareLook Indicator{signal, Color::Hex(0xFF7400, 1.2f), 0.5f, 300};
constexpr FlareLook WhiteMarker{nightWhite, Color::Hex(0xFFF4E0, 0.7f), 0.2f, 240};
constexpr FlareLook OrangeMarker{nightOrange, Color::Hex(0xFF7400, 1.1f), 0.26f, 360};

/// Switched off.
Object& MakeFlare(Object& parent, const FlareLook& look) {
    constexpr float GoneAt150Metres = 965;
    Object& object = Object::CreateInactive("Flare", &parent);
    LensFlare& flare = object.Add<LensFlare>();
    flare.color = look.color;
    flare.size = look.size;
    flare.openAngle = look.openAngle;
    flare.brightness = 0;
    LensFlareBrightness& brightness = object.Add<LensFlareBrightness>();
    brightness.lensType = look.type;
    brightness.distanceDivider = GoneAt150Metres;
    return object;
}

LensFlareSpawner& AddGroup(Object& model, std::string_view name, const FlareLook& look) {
    LensFlareSpawner& group = Part(model, name).Add<LensFlareSpawner>();
    group.lensPrefab = MakeFlare(model, look);
    return group;
}

/// On the glass of one lamp, or at both ends of that of a pair.
void AddFlaresOnGlass(Object& glass, const FlareLook& look, std::initializer_list<float> sides) {
    constexpr float HalfLamp = 0.06f, Clear = 0.05f;  // m
    const Bounds& bounds = glass.Get<MeshRenderer>()->mesh->LocalBounds();
    for (const float side : sides) {
        Object& flare = MakeFlare(glass, look);
        const Vec3 aside(side * (bounds.Size().x / 2 - HalfLamp), 0, -Clear);
        flare.SetLocalPose(bounds.Centre() + aside, Euler(0, 180, 0));
        flare.SetActive(true);
    }
}

void LetGlow(const Object& model, std::initializer_list<std::string_view> patches, float strength = 1) {
    for (const std::string_view name : patches)
        for (Renderer* patch : Part(model, name).GetAllInChildren<Renderer>(Among::All))
            patch->Owner().Add<GroundGlow>().strength = strength;
}

/// The yard behind a trailer is where its driver needs light most.
void AddReversingBeam(Object& glass) {
    Object& lamp = glass.AddChild("Beam");
    lamp.SetLocalPose(glass.Get<MeshRenderer>()->mesh->LocalBounds().Centre(), Euler(10, 180, 0));
    Light& beam = lamp.Add<Light>();
    beam.kind = LightKind::Spot;
    beam.color = ReversingLamp.color;
    beam.intensity = 5;
    beam.range = 16;
    beam.spotAngle = 130;
    beam.onlyAtNight = true;
}

void MakeIndicator(Object& glass, Object& patch) {
    glass.Get<MeshRenderer>()->materials = {MakeMaterial("UnlitAlpha", "Indicator")};
    AddFlaresOnGlass(glass, Indicator, {0});
    patch.SetParent(&glass);
    patch.SetActive(true);
}

}  // namespace

void AddTruckLights(Object& model, bool isPlayers) {
    constexpr float PatchStrength = 0.16f;  // the blink markers drive a patch's alpha up to 2
    LightsController& lights = model.Add<LightsController>();
    model.Get<MTC_CarControllerV3>()->lightsController = lights;
    FindPartsByName(FieldsOf(lights), model);
    lights.OtherPlayer = !isPlayers;
    lights.frontLights = AddGroup(model, "FrontLights", HeadLamp);
    lights.brakeLights = AddGroup(model, "BrakeLights", BrakeLamp);
    lights.reverseLights = AddGroup(model, "ReverseLights", ReversingLamp);
    lights.signalLights = AddGroup(model, "SignalLights", Indicator);
    lights.nightWhiteLights = AddGroup(model, "NightWhiteLights", WhiteMarker);
    lights.nightOrangeLights = AddGroup(model, "NightOrangeLights", OrangeMarker);
    lights.signalTempLeft = model.AddChild("signalTempLeft");
    lights.signalTempRight = model.AddChild("signalTempRight");
    lights.signalPower = 1;
    LetGlow(model, {"leftSignalProjectors", "rightSignalProjectors"}, PatchStrength);
    LetGlow(model, {"brakeLensProjector", "brakeNightLensProjector", "reverseNightLensProjectors"});
}

void AddTrailerLights(Object& model) {
    TrailerTruck& trailer = *model.Get<TrailerTruck>();
    trailer.brakeLight = AddGroup(model, "brakeLight", BrakeLamp).Owner();
    trailer.brakeLightProjector = Part(model, "brakeLightProjector");
    trailer.brakeNightLightProjector = Part(model, "brakeNightLightProjector");
    AddGroup(model, "parentLightHigh", OrangeMarker);
    LetGlow(model, {"brakeLightProjector", "brakeNightLightProjector", "leftSignalProjector", "rightSignalProjector"});

    TrailerLights& lights = model.Add<TrailerLights>();
    FindPartsByName(FieldsOf(lights), model);
    lights.leftSignal = Part(model, "leftSignalLight");
    lights.rightSignal = Part(model, "rightSignalLight");
    MakeIndicator(*lights.leftSignal, Part(model, "leftSignalProjector"));
    MakeIndicator(*lights.rightSignal, Part(model, "rightSignalProjector"));
    AddFlaresOnGlass(Part(model, "reverseLights"), ReversingLamp, {-1, 1});
    AddReversingBeam(*lights.reverseLights);
    Object& brakeGlow = trailer.brakeNightLightProjector->Copy(&model);
    brakeGlow.SetParent(lights.brakeLights.Get());
    brakeGlow.SetActive(true);
}

}  // namespace game::assembly
