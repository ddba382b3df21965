// What the cells add to their lamps at night: patches of light on the road, beams and halos.
#include "content/kit/ModelAssets.h"
#include "content/world/templates/Templates.h"
#include "engine/render/Material.h"

namespace content::world {
namespace {

constexpr const char* GlowMaterial = "world/glow";
constexpr const char* BeamMaterial = "world/beam";
constexpr uint32_t LampColour = 0xFFE1B2;

// An oval that fades from its middle to black, which adds no light. It fades fast at first, so that no edge shows.
Model Glow(std::string_view name, Vec3 middle, Vec3 right, Vec3 up, float strength) {
    constexpr uint32_t Corners = 12;
    constexpr Vec2 Rings[] = {{0.3f, 0.36f}, {0.62f, 0.06f}, {1, 0}};  // the share of the way out, and of the light
    Model glow = NewTemplate(name);
    glow.material = GlowMaterial;
    glow.castsShadow = false;
    const Vec3 normal = normalize(cross(up, right)), light = Hex(LampColour) * strength;
    glow.mesh.Point(middle, normal, {light, Made::Matt});
    for (uint32_t first = 1; const Vec2& ring : Rings) {
        for (uint32_t i = 0; i < Corners; i++) {
            const Vec2 out = Heading(360.f * float(i) / Corners);
            glow.mesh.Point(middle + (right * out.x + up * out.y) * ring.x, normal, {light * ring.y, Made::Matt});
        }
        for (uint32_t i = 0; i < Corners; i++) {
            const uint32_t here = first + i, next = first + (i + 1) % Corners;
            first == 1 ? glow.mesh.Triangle(0, here, next) : glow.mesh.Quad(here - Corners, here, next, next - Corners);
        }
        first += Corners;
    }
    return glow;
}

struct LightZone {
    const char* key;
    Vec2 lit;   // half the size of the patch of light
    Vec3 head;  // from the middle of the patch
    float strength;
};

constexpr LightZone LightZones[] = {
    {"StreetLight", {13, 7}, {0, 8, -1.8f}, 0.22f},  // the road runs along x
    {"LanternLight", {6, 6}, {0, 3.9f, 0}, 0.16f},
    {"YardLight", {24, 24}, {0, 15.5f, 0}, 0.18f},
};

TemplateObject& AddDownlight(TemplateObject& parent, std::string name, Vec3 head) {
    TemplateObject& lamp = parent.AddChild(std::move(name), head, Euler(90, 0, 0));
    lamp.Add("Light")
        .Set("kind", "Spot")
        .Set("color", Color::Hex(LampColour))
        .Set("intensity", 2)
        .Set("range", head.y * 2.5f)
        .Set("spotAngle", 130)
        .Set("onlyAtNight", true);
    return lamp;
}

// The game has three, and puts one onto the zone that the truck has entered.
void AddSharedLight(Baking& baking) {
    TemplateObject light{.name = "SharedSpotLight", .active = false};
    AddDownlight(light, "Lamp", LightZones[0].head);
    baking.Add(light.name, Template(light));
}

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
    AddDownlight(root, "lightFar", zone.head).active = false;
    for (TemplateObject* trigger : {&root, root.FindBelow("FarZone")})
        trigger->Add("SpotLights").Set("groundMesh", "/groundMesh").Set("lightFar", "/lightFar");
    baking.Add(light.name, Template(root));
}

// A cone from the lamp down. Its shader fades it towards its outline, and as v rises, at its corners: so it has many.
Model Beam() {
    constexpr uint32_t Sides = 16, Rings = 6;
    constexpr Vec3 Foot{0, -15, 2};
    Model beam = NewTemplate("FloodlightBeam");
    beam.material = BeamMaterial;
    beam.castsShadow = false;
    for (uint32_t i = 0; i <= Sides; i++) {
        const Vec3 out = AtHeight(Heading(360.f * float(i) / Sides), 0);
        for (uint32_t ring = 0; ring <= Rings; ring++) {
            const float down = float(ring) / Rings;
            const uint32_t last =
                beam.mesh.Point(glm::mix(out * 0.4f, Foot + out * 10.f, down), out, {Hex(LampColour)}, {0, down});
            if (i > 0 && ring > 0) beam.mesh.Quad(last - Rings - 2, last - Rings - 1, last, last - 1);
        }
    }
    return beam;
}

void AddFloodlight(Baking& baking) {
    for (const Model& model : {Beam(), Glow("FloodlightHalo", Vec3(0), {6, 0, 0}, Up * 4.f, 0.3f)}) {
        TemplateObject root = Describe(baking, model.name, model);
        root.components.front().Set("showTo", 300);
        baking.Add(model.name, Template(root));
    }
}

}  // namespace

void BakeLights(Baking& baking) {
    baking.Add(GlowMaterial, MaterialData{.name = "Glow", .shader = "Additive"});
    baking.Add(BeamMaterial, MaterialData{.name = "Beam", .shader = "LightCone"});
    for (const LightZone& zone : LightZones) AddLightZone(baking, zone);
    AddSharedLight(baking);
    AddFloodlight(baking);
}

}  // namespace content::world
