// What all vehicles share: their two tables, and the small templates that these and the trailer name.
#include "content/bake/Recipe.h"

namespace content {
namespace {

/// `rate` is what one wheel gives at speed; all wheels share the cloud.
Template Smoke(const char* name, const char* color, float rate, Vec2 size) {
    TemplateObject smoke{name};
    smoke.rotation = Euler(-90, 0, 0);
    smoke.Add("ParticleSystem")
        .Set("playOnEnable", false)
        .Set("rate", rate)
        .Set("maxParticles", 220)
        .Set("coneAngle", 110)
        .Set("lifetime", Vec2(0.9f, 2))
        .Set("size", size)
        .Set("color", color)
        .Set("drag", 1.5f)
        .Set("windShare", 0.6f)
        .Set("spinSpeed", 20)
        .Set("sizeOverLife", R"({"keys": [{"time": 0, "value": 0.6}, {"time": 1, "value": 2.6}]})")
        .Set("colorOverLife",
             R"({"alphas": [{"time": 0, "alpha": 0}, {"time": 0.1, "alpha": 1}, {"time": 1, "alpha": 0}]})");
    return Template(smoke);
}

/// Out of a pipe that points backwards.
Template ExhaustPuff() {
    TemplateObject puff{"Exhaust Puff"};
    puff.Add("ParticleSystem")
        .Set("playOnEnable", false)
        .Set("loops", false)
        .Set("duration", 1.2f)
        .Set("rate", 16)
        .Set("coneAngle", 30)
        .Set("speed", Vec2(0.4f, 1))
        .Set("velocity", Vec3(0, 0.9f, 0))
        .Set("lifetime", Vec2(1.2f, 2.4f))
        .Set("size", Vec2(0.25f, 0.4f))
        .Set("color", "#4C4A4878")
        .Set("drag", 0.6f)
        .Set("windShare", 0.5f)
        .Set("sizeOverLife", R"({"keys": [{"time": 0, "value": 0.7}, {"time": 1, "value": 4}]})")
        .Set("colorOverLife", R"({"alphas": [{"time": 0, "alpha": 1}, {"time": 1, "alpha": 0}]})");
    return Template(puff);
}

Template Sparks() {
    TemplateObject sparks{"Sparks"};
    sparks.Add("ParticleSystem")
        .Set("playOnEnable", false)
        .Set("loops", false)
        .Set("duration", 0.2f)
        .Set("burst", 70)
        .Set("rate", 160)
        .Set("shape", "Sphere")
        .Set("shapeSize", Vec3(0.5f))
        .Set("speed", Vec2(2, 9))
        .Set("velocity", Vec3(0, 2, 0))
        .Set("lifetime", Vec2(0.25f, 0.8f))
        .Set("size", Vec2(0.05f, 0.1f))
        .Set("color", "#FFC261")
        .Set("gravity", 1)
        .Set("drag", 1.2f)
        .Set("stretch", 0.05f)
        .Set("softness", 1.5f)
        .Set("lit", false)
        .Set("additive", true)
        .Set("colorOverLife", R"({"alphas": [{"time": 0.5, "alpha": 1}, {"time": 1, "alpha": 0}]})");
    return Template(sparks);
}

Template WithOne(const char* component) {
    TemplateObject object{component};
    object.Add(component);
    return Template(object);
}

Template InteriorLight() {
    TemplateObject lamp{"LightInterior"};
    lamp.Add("Light").Set("kind", "Point").Set("range", 3).Set("intensity", 1);
    return Template(lamp);
}

/// Stands at the truck's front axle, and looks down at the fifth wheel from the side.
Template ConnectingCamera() {
    constexpr Vec3 Eye{-7.5f, 3.6f, -1.5f}, FifthWheel{0, 1.3f, -3.8f};
    TemplateObject place{"ConnectingCameraPosition"};
    place.AddChild("Camera", Eye, LookRotation(FifthWheel - Eye)).Add("Camera").Set("fieldOfView", 46);
    return Template(place);
}

void Bake(Baking& baking) {
    for (const char* table : {"MTC_Settings", "MTC_GroundMaterials"})
        baking.Add(Concat("MTCAssets/", table), Data{baking.ReadSource(Concat("content/vehicle/", table, ".json"))});
    baking.Add("MTCAssets/Skidmarks", WithOne("MTC_Skidmarks"));
    baking.Add("MTCAssets/TyreSmoke", Smoke("Tyre Smoke", "#F2F2F250", 22, {0.7f, 1.1f}));
    baking.Add("MTCAssets/Dust", Smoke("Dust", "#E6D8BC90", 13, {1.2f, 2.1f}));
    baking.Add("MTCAssets/Powder", Smoke("Powder Snow", "#F4F7FB90", 13, {1.2f, 2.1f}));
    baking.Add("MTCAssets/Earth", Smoke("Earth", "#A8977A80", 10, {0.8f, 1.4f}));
    baking.Add("MTCAssets/ExhaustPuff", ExhaustPuff());
    baking.Add("MTCAssets/Sparks", Sparks());
    baking.Add("LightInterior", InteriorLight());
    baking.Add("ConnectingCameraPosition", ConnectingCamera());
}

RECIPE({.pack = "vehicle",
        .sources = {"content/vehicle", "engine/assets/ObjectTree.cpp", "engine/assets/Template.cpp"},
        .bake = Bake});

}  // namespace
}  // namespace content
