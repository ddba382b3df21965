// The fleet's materials and the small pictures that they use.
#include "content/fleet/Materials.h"

#include "content/fleet/Items.h"
#include "content/fleet/Names.h"
#include "content/fleet/traffic/Cars.h"
#include "content/fleet/trucks/TruckShape.h"
#include "engine/render/Material.h"

namespace content {
namespace {

constexpr const char* GlowPicture = "fleet/glow";
constexpr const char* BeamPicture = "fleet/beam";

ImageData Painted(int size, const std::function<Vec4(Vec2)>& valueAt) {
    ImageData image(size, size);
    image.Paint(valueAt);
    return image;
}

Vec4 Glow(Vec2 uv) { return {1, 1, 1, std::pow(1 - Smooth(0, 0.5f, glm::distance(uv, Vec2(0.5f))), 2.f)}; }

// A fan that opens from v = 0.
Vec4 Beam(Vec2 uv) {
    const float across = std::abs(uv.x - 0.5f) / (0.12f + 0.38f * uv.y);
    return {1, 1, 1, (1 - Smooth(0.35f, 1, across)) * Smooth(0, 0.12f, uv.y) * (1 - Smooth(0.25f, 1, uv.y))};
}

// Red is where dirt may lie: thick down by the wheels, in streaks further up.
Vec4 Dirt(Vec2 uv) {
    const float splashes = Hills(uv * Vec2(38, 22), 4) * 0.5f;
    const float streaks = Noise(uv * Vec2(160, 3)) * 0.14f;
    return {Vec3(std::clamp(0.22f + Smooth(0.45f, 0.9f, uv.y + splashes * 0.4f) * 0.8f + splashes * 0.4f + streaks, 0.f,
                            1.f)),
            1};
}

// Each picture keeps the insects of the one before.
ImageData Insects(uint32_t count) {
    constexpr int Width = 1024, Height = 384, Reach = 14;
    ImageData image(Width, Height);
    image.Paint([](Vec2) { return Vec4(0.36f, 0.33f, 0.2f, 0); });
    for (uint32_t insect = 0; insect < count; insect++) {
        const glm::ivec2 middle(Reach + Chance(insect * 4) * (Width - 2 * Reach),
                                Reach + Chance(insect * 4 + 1) * (Height - 2 * Reach));
        const float size = 1.2f + 2.6f * std::pow(Chance(insect * 4 + 2), 3.f);
        const float slant = Chance(insect * 4 + 3) - 0.5f;
        const Vec2 aim(std::sin(slant), std::cos(slant));
        for (int y = -Reach; y < Reach; y++)
            for (int x = -Reach; x < Reach; x++) {
                const Vec2 along(y * aim.y + x * aim.x, x * aim.y - y * aim.x);
                const Vec2 off(along.x < 0 ? along.x / 3 : along.x, along.y);  // the wind smears it
                const float edge = glm::length(off) / size + 0.9f * Noise(Vec2(x, y) * 0.6f + float(insect));
                const float cover = 0.6f * (1 - Smooth(0.5f, 1.3f, edge));
                if (cover > image.At(middle.x + x, middle.y + y).a)
                    image.Set(
                        middle.x + x, middle.y + y,
                        {glm::mix(Vec3(0.12f, 0.1f, 0.06f), Vec3(0.27f, 0.25f, 0.17f), Smooth(0.3f, 1, edge)), cover});
            }
    }
    return image;
}

// The fleet's models show no triangle from behind, which halves what they cost to draw.
MaterialData Closed(std::string name, const char* shader) {
    return {.name = std::move(name), .shader = shader, .oneSided = true};
}

MaterialData Body(Color paint, Color accent) {
    return Closed(std::string(names::BodyMaterial), "CarPaint").Set("_Color", paint).Set("_AccentColor", accent);
}

MaterialData GroundLight(const char* name, const char* picture, Color color) {
    return MaterialData{name, "Additive"}.Set("_Color", color).SetTexture("_MainTex", picture);
}

void BakeMaterials(Baking& baking) {
    const std::string dirt(names::DirtTexture);
    baking.Add(GlowPicture, Painted(64, Glow));
    baking.Add(BeamPicture, Painted(128, Beam));
    baking.Add(dirt, Painted(512, Dirt));
    uint32_t insects = 20;
    for (std::string_view key : names::InsectTextures) baking.Add(key, Insects(insects *= 2));

    for (const TruckShape& truck : TruckShapes())
        baking.Add(materials::BodyOf(truck.id), Body(Color::Hex(truck.style.paint), Color::Hex(truck.style.accent))
                                                    .Set("_Metallic", truck.grade >= Grade::Premium ? 0.7f : 0.f)
                                                    .SetTexture("_DetailMask", dirt));
    for (std::string_view car : names::TrafficKeys)
        baking.Add(materials::BodyOf(car), Body(Color::Hex(UsualPaintOf(car)), {}).Set("_Metallic", 0.4f));
    for (const auto& [key, name] : {std::pair(materials::FrontRim, names::FrontRimMaterial),
                                    std::pair(materials::BackRim, names::BackRimMaterial)})
        baking.Add(key, Closed(std::string(name), "Lit")
                            .Set("_Color", Color::Hex(0xC8CCD0))
                            .Set("_Metallic", 0.7f)
                            .Set("_Smoothness", 0.3f));

    baking.Add(materials::Plain, Closed("Vehicle", "CarPaint"));
    baking.Add(materials::Cabin, Closed("Cabin", "Cabin"));
    baking.Add(materials::Mirror, MaterialData{"MirrorGlass", "Lit"});
    baking.Add(materials::Building, Closed("Showroom", "CarPaint"));
    baking.Add(materials::Ground, MaterialData{"Yard", "Ground"});
    baking.Add(materials::Plants, MaterialData{"YardPlants", "Plant"});
    baking.Add(materials::WarningLamp, MaterialData{"WarningLamp", "UnlitAlpha"});
    baking.Add(materials::Neon, MaterialData{"Neon", "Additive"}.Set("_TintColor", Color{1, 1, 1, 0}));
    baking.Add(materials::Water, MaterialData{"WasherWater", "UnlitAlpha"}.Set("_Color", Color{1, 1, 1, 0.45f}));
    baking.Add(
        materials::RainPane,
        MaterialData{"RainPane", "Glass"}.Set("_WindowTransparency", 1.f).Set("_Distort", 0.45f).Set("_Blur", 0.1f));
    baking.Add(materials::BugPane,
               MaterialData{"BugPane", "UnlitAlpha"}.SetTexture("_MainTex", std::string(names::InsectTextures[0])));
    baking.Add(materials::WhiteBeam, GroundLight("Beam", BeamPicture, Color::Hex(0xFFF1DA, 0.5f)));
    baking.Add(materials::WhiteGlow, GroundLight("ReversingGlow", GlowPicture, Color::Hex(0xFFF8EC, 0.4f)));
    baking.Add(materials::RedGlow, GroundLight("BrakeGlow", GlowPicture, Color::Hex(0xFF2010, 0.3f)));
    baking.Add(materials::AmberGlow, GroundLight("SignalGlow", GlowPicture, Color::Hex(0xFF9010, 0.3f)));
}

RECIPE({.pack = "fleet-materials",
        .sources = FleetSources({"Materials.cpp", "traffic", "trucks/TruckShape.h", "trucks/TruckShapes.cpp"}),
        .bake = BakeMaterials});

}  // namespace
}  // namespace content
