// Bakes the skies and the effects of all weathers.
#include "content/sky/Reflections.h"
#include "content/sky/Roadside.h"
#include "content/sky/Weathers.h"
#include "engine/render/Noise.h"
#include "engine/render/effects/CameraEffects.h"
#include "engine/render/effects/ParticleSystem.h"

namespace content {
namespace {

void AddSkies(Baking& baking) {
    for (const Weather& weather : Weathers()) {
        baking.Add(weather.SkyKey(), weather.Parameters());
        baking.Expect<Template>(weather.fogVolume);
        baking.Expect<Texture>(weather.groundCover);
        if (!weather.precipitation.empty()) baking.Expect<Template>(weather.precipitation);
    }

    baking.Add(WeatherKey::TornadoSky, UnderTornado());

    // For skies that are chosen by day and night as well. Most nights are clearer than their days.
    constexpr std::pair<const char*, const char*> Pairs[] = {
        {"Sunny", "Sunny"}, {"Rain", "Rainy"}, {"Snow", "Snowy"}, {"Cloudy", "Cloudy"}, {"Dust", "Dusty"}};
    for (const auto& [name, weather] : Pairs) {
        SkyParameters sky = WeatherNamed(weather).Parameters();
        baking.Add(Concat("Sky/", name, "Day"), sky);
        sky.clouds.coverage -= 0.07f;
        sky.atmosphere.fogginess *= 0.7f;
        baking.Add(Concat("Sky/", name, "Night"), sky);
    }
}

TemplateComponent& AddParticles(TemplateObject& object) {
    return object.Add("ParticleSystem").Set("shadows", ShadowCasting::Off).Set("mirrored", false);
}

struct Fall {
    int count;
    Vec3 box;
    float speed;
    Vec2 size;
    Color color;
    float stretch, flutter, windShare;
    float lampLight = 0;
    bool isWater = false;  // it glints, so that it shows against the sky as well
};

/// All round whichever camera looks.
TemplateComponent& AddFalling(TemplateObject& object, const Fall& fall) {
    return AddParticles(object)
        .Set("followsCamera", true)
        .Set("maxParticles", fall.count)
        .Set("shapeSize", fall.box)
        .Set("velocity", Axis::Down * fall.speed)
        .Set("speed", Vec2(-0.3f, 0.3f))
        .Set("size", fall.size)
        .Set("color", fall.color)
        .Set("stretch", fall.stretch)
        .Set("flutter", fall.flutter)
        .Set("windShare", fall.windShare)
        .Set("lampLight", fall.lampLight)
        .Set("additive", fall.isWater)
        .Set("softness", fall.isWater ? 1.5f : 2.5f);
}

void AddPrecipitation(Baking& baking, std::string_view key, const Fall& fall) {
    TemplateObject root{"Precipitation"};
    AddFalling(root.AddChild("Particles"), fall);
    baking.Add(key, Template(root));
}

/// Veils and grains that the wind drives through the dust. They fade in with its material.
void AddBlowingDust(TemplateObject& volume, const char* material) {
    AddFalling(volume.AddChild("Veils"), {40, {70, 5, 70}, 0, {1.5f, 4}, Color::Hex(0xFFF0DC, 0.55f), 0.9f, 0.5f, 8})
        .SetKey<Material>("materials", material);
    AddFalling(volume.AddChild("Grains"),
               {1500, {20, 8, 20}, 0.4f, {0.006f, 0.014f}, Color::Hex(0x9A7A58), 0.03f, 0.1f, 9})
        .SetKey<Material>("materials", material);
}

void AddFogVolumes(Baking& baking) {
    struct Row {
        const char* key;
        Color color;
        float depth, height;
        bool blows = false;
    };
    constexpr Row Rows[] = {{"Weather/SunnyFog", Color::Hex(0xE4ECF8, 0.02f), 900, 40},
                            {"Weather/CloudyFog", Color::Hex(0xEEF2F8, 0.05f), 600, 50},
                            {"Weather/RainFog", Color::Hex(0xE8F0F8, 0.10f), 250, 30},
                            {"Weather/LightRainFog", Color::Hex(0xE8F0F8, 0.06f), 350, 30},
                            {"Weather/SnowFog", Color::Hex(0xF0F5FF, 0.12f), 220, 35},
                            {"Weather/SnowDarkFog", Color::Hex(0xE2EAFA, 0.28f), 160, 45},
                            {"Weather/DustFog", Color::Hex(0xFFF0DC, 0.35f), 160, 30, true},
                            {"Weather/FoggyFog", Color::Hex(0xF8FAFF, 0.45f), 90, 25},
                            {"Weather/LessFoggyFog", Color::Hex(0xF8FAFF, 0.45f), 220, 9}};
    for (const Row& row : Rows) {
        baking.Add(row.key, MaterialData{row.key, "FogVolume"}.Set("_Color", row.color));
        TemplateObject volume{"Fog"};
        volume.Add("FogVolume")
            .SetKey<Material>("materials", row.key)
            .Set("depth", row.depth)
            .Set("height", row.height);
        if (row.blows) AddBlowingDust(volume, row.key);
        baking.Add(row.key, Template(volume));
    }
}

/// Water, snow and dust: their usual amounts, and how much less there is in patches.
void AddCover(Baking& baking, std::string_view key, Vec3 amounts, float patches) {
    ImageData picture(64, 64);
    picture.repeats = true;
    picture.Paint([=](Vec2 uv) {
        const float noise = 0.6f * TiledNoise({uv, 0}, 5, 1) + 0.4f * TiledNoise({uv, 0}, 16, 2);
        return Vec4(amounts * (1 - patches * InverseLerp(0.5f, 0.8f, noise)), 1);
    });
    baking.Add(key, picture);
}

/// Mist behind the wheels of both sides. `ground` is how far the road lies below the template.
void AddSpray(Baking& baking, std::string_view key, Color color, float ground) {
    TemplateObject root{"Spray"};
    for (const float side : {-1.0f, 1.0f}) {
        AddParticles(root.AddChild(side < 0 ? "Left" : "Right", {side * 1.2f, 0.25f - ground, 0},
                                   Euler(-25, 180 - side * 22, 0)))
            .Set("rate", 60)
            .Set("maxParticles", 70)
            .Set("shapeSize", Vec3(0.5f, 0.2f, 1))
            .Set("coneAngle", 45)
            .Set("lifetime", Vec2(0.6f, 1.2f))
            .Set("speed", Vec2(1.5f, 3))
            .Set("size", Vec2(0.8f, 1.1f))
            .Set("sizeOverLife", Curve::Linear(0, 0.9f, 1, 3.4f))
            .Set("colorOverLife", Gradient{{}, {{0, 0}, {0.08f, 1}, {1, 0}}})
            .Set("color", color)
            .Set("drag", 1.2f)
            .Set("windShare", 0.4f)
            .Set("lampLight", 0.4f)
            .Set("softness", 1.8f);
    }
    baking.Add(key, Template(root));
}

void AddSunFlare(TemplateObject& object, float brightness) {
    object.Add("LensFlare")
        .Set("distant", true)
        .Set("color", Color::Hex(0xFFE9C4))
        .Set("brightness", brightness)
        .Set("size", 0.8f);
}

void AddSunFlares(Baking& baking) {
    for (const auto& [key, brightness] : {std::pair(WeatherKey::SunFlare, 0.8f), {WeatherKey::SunFlareInside, 0.4f}}) {
        TemplateObject flare{"SunFlare"};
        AddSunFlare(flare, brightness);
        baking.Add(key, Template(flare));
    }
}

/// The one sky that is drawn; the others are only parameters for it to blend towards.
void AddMainSky(Baking& baking) {
    TemplateObject sky{"Sky"};
    sky.Add("Sky").Set("parameters", WeatherNamed("Sunny").Parameters());
    AddSunFlare(sky.AddChild("Light").AddChild("Flare"), 0.25f);
    baking.Add(WeatherKey::MainSky, Template(sky));
}

void AddLightning(Baking& baking) {
    const std::string key(WeatherKey::LightningPiece);
    baking.Add(key, MaterialData{"Lightning", "Additive"}.Set("_Color", Color{1.5f, 1.6f, 2.0f}));
    TemplateObject piece{"LightningPiece"};
    piece.Add("LineRenderer").SetKey<Material>("materials", key).Set("softness", 3).Set("widthMultiplier", 3.5f);
    baking.Add(key, Template(piece));

    const Color flash = Color::Hex(0xC4D2FF);
    TemplateObject strike{"LightningStrike"};
    strike.AddChild("lineRenderer").basedOn = key;
    strike.Add("Lightning").Set("lineRenderer", "lineRenderer");
    strike.Add("Light").Set("color", flash).Set("intensity", 9).Set("range", 1500);
    strike.Add("LensFlare").Set("color", flash).Set("size", 130).Set("brightness", 0.8f);
    baking.Add(WeatherKey::LightningStrike, Template(strike));

    TemplateObject storm{"Thunderstorm"};
    storm.Add("AddLightning").SetKey<Template>("lightningObj", std::string(WeatherKey::LightningStrike));
    baking.Add(WeatherKey::Thunderstorm, Template(storm));
}

void BakeWeather(Baking& baking) {
    AddSkies(baking);
    AddMainSky(baking);
    AddSunFlares(baking);
    AddFogVolumes(baking);
    AddReflections(baking);
    AddLightning(baking);
    AddRoadside(baking);

    AddCover(baking, "Weather/CoverSunny", {0, 0, 0}, 0);
    AddCover(baking, "Weather/CoverCloud", {0, 0, 0}, 0);
    AddCover(baking, "Weather/CoverRainy", {1, 0, 0}, 0.15f);
    AddCover(baking, "Weather/CoverSnowy", {0, 1, 0}, 0);
    AddCover(baking, "Weather/CoverDusty", {0, 0, 0.75f}, 0.7f);

    const Color drop = Color::Hex(0xE6F0FF, 0.125f), flake = Color::Hex(0xFFFFFF, 0.85f);
    AddPrecipitation(baking, "Weather/Rain",
                     {4800, {20, 11, 20}, 11, {0.005f, 0.01f}, drop, 0.055f, 0, 0.6f, 0.7f, true});
    AddPrecipitation(baking, "Weather/LightRain",
                     {1600, {22, 12, 22}, 8, {0.003f, 0.006f}, drop, 0.04f, 0, 0.5f, 0.7f, true});
    AddPrecipitation(baking, "Weather/Snow", {3800, {22, 12, 22}, 1.3f, {0.035f, 0.07f}, flake, 0, 0.25f, 0.5f, 0.62f});
    AddPrecipitation(baking, "Weather/SnowDark",
                     {5200, {24, 12, 24}, 2.2f, {0.035f, 0.07f}, flake, 0.015f, 0.2f, 2, 0.62f});

    const Color mist = Color::Hex(0xF0F5FA, 0.3f), powder = Color::Hex(0xFFFFFF, 0.4f);
    AddSpray(baking, WeatherKey::TruckRainSpray, mist, 0.68f);
    AddSpray(baking, WeatherKey::TruckSnowSpray, powder, 0.68f);
    AddSpray(baking, WeatherKey::TrailerRainSpray, mist, 0.75f);
    AddSpray(baking, WeatherKey::TrailerSnowSpray, powder, 0.75f);

    baking.Add(PostKey::MainCamera, PostSettings{.contrast = 1.03f, .bloom = {true, 0.86f, 0.4f}});
    baking.Add(PostKey::MenuCamera,
               PostSettings{.contrast = 1.03f, .bloom = {true, 0.82f, 0.5f}, .streaks = {true, 0.95f, 1}});
}

}  // namespace

RECIPE({.pack = "weather",
        .sources = {"content/sky", "content/world/Records.h", "engine/render/ImageData.cpp",
                    "engine/render/Material.cpp", "engine/render/Noise.cpp", "engine/render/SkyParameters.h",
                    "engine/render/SkyParameters.cpp", "engine/render/Surroundings.cpp",
                    "engine/render/effects/CameraEffects.cpp", "engine/assets/ObjectTree.cpp"},
        .bake = BakeWeather});

}  // namespace content
