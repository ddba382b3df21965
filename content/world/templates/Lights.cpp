// What the cells add to their lamps at night: patches of light on the road, beams and halos.
#include "content/kit/ModelAssets.h"
#include "content/world/templates/Templates.h"
#include "engine/render/Material.h"

namespace content::world {
namespace {

constexpr const char* GlowMaterial = "world/glow";
constexpr uint32_t LampColour = 0xFFE1B2;

// An oval that fades from its middle to black, which adds no light.
Model Glow(std::string_view name, Vec3 middle, Vec3 right, Vec3 up, float strength) {
    constexpr uint32_t Corners = 12;
    Model glow = NewTemplate(name);
    glow.material = GlowMaterial;
    glow.castsShadow = false;
    const Vec3 normal = normalize(cross(up, right));
    glow.mesh.Point(middle, normal, {Hex(LampColour) * strength, Made::Matt});
    for (uint32_t i = 0; i < Corners; i++) {
        const Vec2 out = Heading(360.f * float(i) / Corners);
        glow.mesh.Point(middle + right * out.x + up * out.y, normal, {Vec3(0), Made::Matt});
    }
    for (uint32_t i = 0; i < Corners; i++) glow.mesh.Triangle(0, 1 + i, 1 + (i + 1) % Corners);
    return glow;
}

struct LightZone {
    const char* key;
    Vec2 lit;   // half the size of the patch of light
    Vec3 head;  // from the middle of the patch
    float strength;
};

constexpr LightZone LightZones[] = {
    {"StreetLight", {13, 7}, {0, 8, -1.8f}, 0.12f},  // the road runs along x
    {"LanternLight", {6, 6}, {0, 3.9f, 0}, 0.09f},
    {"YardLight", {24, 24}, {0, 15.5f, 0}, 0.1f},
};

// It lies on the ground. Near by, the landscape's own lamps light that; from afar the patch does.
void AddLightZone(Baking& baking, const LightZone& zone) {
    const Vec3 half(zone.lit.x, 5, zone.lit.y);
    Model light = NewTemplate(zone.key);
    light.collider = Bounds{-half, half};
    light.trigger = true;
    light.layer = "Zone";
    light.tag = "Light";
    light.children.push_back(Glow("groundMesh", Up * 0.25f, {half.x, 0, 0}, {0, 0, half.z}, zone.strength));
    AddZone(light, "FarZone", "lightFar", {0, -half.y, 0}, 2.f * half + Vec3(32, 0, 8));

    TemplateObject root = Describe(baking, light.name, light);
    root.FindBelow("groundMesh")->components.front().Set("showFrom", 105).Set("showTo", 240).Set("onlyAtNight", true);
    TemplateObject& far = root.AddChild("lightFar", zone.head, Euler(90, 0, 0));
    far.active = false;
    far.Add("Light")
        .Set("kind", "Spot")
        .Set("color", Color::Hex(LampColour))
        .Set("intensity", 2)
        .Set("range", zone.head.y * 2.5f)
        .Set("spotAngle", 130)
        .Set("onlyAtNight", true);
    for (TemplateObject* trigger : {&root, root.FindBelow("FarZone")})
        trigger->Add("SpotLights").Set("groundMesh", "/groundMesh").Set("lightFar", "/lightFar");
    baking.Add(light.name, Template(root));
}

void AddFloodlight(Baking& baking) {
    Model beam = Glow("FloodlightBeam", {0, -15, 2}, {8, 0, 0}, {0, 0, 8}, 0.08f);
    beam.mesh.vertices.front().position = Vec3(0);  // drawn up to the lamp, the oval is a cone
    for (const Model& model : {beam, Glow("FloodlightHalo", Vec3(0), {5, 0, 0}, Up * 2.5f, 0.25f)}) {
        TemplateObject root = Describe(baking, model.name, model);
        root.components.front().Set("showTo", 300);
        baking.Add(model.name, Template(root));
    }
}

}  // namespace

void BakeLights(Baking& baking) {
    baking.Add(GlowMaterial, MaterialData{.name = "Glow", .shader = "Additive"});
    for (const LightZone& zone : LightZones) AddLightZone(baking, zone);
    AddFloodlight(baking);
}

}  // namespace content::world
