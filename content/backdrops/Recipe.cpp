// The pictures behind the log-in and the loading screen: photographs of the game's own trucks on a country road.
//
// The truck stands in the left half, so that buttons and text have the right side and the foot of the picture.
#include "content/bake/Recipe.h"

#include "content/backdrops/Roadside.h"
#include "content/fleet/Names.h"
#include "content/sky/Weathers.h"
#include "content/stills/Vehicles.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Rendering.h"
#include "engine/render/Sky.h"
#include "engine/render/effects/ParticleSystem.h"

namespace content {
namespace {

constexpr int width = 1920;
constexpr int height = 1080;
constexpr int bestQuality = 3;
constexpr const char* flagship = "truck_daf_xf_018";
constexpr Color flagshipRed = Color::Hex(0x9E1A1C);

struct Photograph {
    const char* key;
    const char* weather;
    Mood (*light)();
    const char* truck;
    const char* trailer;
    bool inConvoy = false;
};

Mood RainyNight() {
    Mood night = moods::Night();
    night.wet = 1;
    night.clouds = 0.7f;
    night.stars = 0;
    return night;
}

Mood SnowyNight() {
    Mood night = moods::Night();
    night.snow = 1;
    return night;
}

constexpr Photograph photographs[] = {
    {"loading_sunny_day", "Sunny", moods::Morning, flagship, "trailer_electronics_011"},
    {"loading_sunset", "Sunny", moods::Sunset, flagship, "trailer_clothes_009"},
    {"loading_night", "Sunny", moods::Night, flagship, "trailer_milk_010"},
    {"loading_rainy_day", "Rainy", moods::Rain, "truck_hyundai_pavise_004", "trailer_milk_010"},
    {"loading_rainy_night", "Rainy", RainyNight, "truck_hyundai_trago_003", "trailer_meat_004"},
    {"loading_snowy_day", "Snowy", moods::Snow, flagship, "trailer_coal_001"},
    {"loading_snowy_night", "Snowy", SnowyNight, "truck_caterpillar_ct680_012", "trailer_cold_beverage_013"},
    {"loading_dusty", "Dusty", moods::Desert, "truck_caterpillar_ct680_012", "trailer_olive_oil_012"},
    {"loading_online_day", "Sunny", moods::Noon, "truck_hyundai_trago_003", "trailer_clothes_009", true},
};

void PutRig(Object& stage, const Object& road, float ahead, std::string_view truck, std::string_view trailer,
            float lamps) {
    const float heading = road.WorldEuler().y;
    Object& tractor = PutTruck(stage, truck, road.PointToWorld({0, 0, ahead}), heading, {.rims = 5, .lamps = lamps});
    if (truck == flagship) OwnMaterialBelow(tractor, names::BodyMaterial)->SetColor("_Color", flagshipRed);
    PutTrailerBehind(stage, trailer, tractor);
}

Camera& SetUp(Object& stage, const Photograph& photograph) {
    Object& yard = Put(stage, "MenuYard");
    for (Object* part : yard.Children()) part->SetActive(part->name == "Land" || part->name == "RoadPoint");
    Object& road = *yard.FindBelow("RoadPoint");
    road.SetPosition(road.PointToWorld({0, 0, -60}));
    PlantRoadside(road, std::string_view(photograph.weather) == "Dusty");

    Mood mood = photograph.light();
    mood.sunSide = road.WorldEuler().y - (mood.sunHeight < 12 ? 128 : 50);
    Sky& sky = stage.AddChild("Sky").Add<Sky>();
    ShowWeather(sky, photograph.weather);
    sky.Hold(mood);
    Service<Rendering>().surroundings.shadowDistance = 90;

    PutRig(stage, road, 0, photograph.truck, photograph.trailer, mood.night > 0.5f ? 1 : 0.45f);
    if (photograph.inConvoy) {
        PutRig(stage, road, -27, flagship, "trailer_milk_010", 0.45f);
        PutRig(stage, road, -54, "truck_caterpillar_ct680_012", "trailer_brick_006", 0.45f);
    }

    Object& eye = stage.AddChild("Camera");
    eye.SetPosition(road.PointToWorld({-6.4f, 1.35f, 14}));
    eye.LookAt(road.PointToWorld({-3.2f, 1.9f, -2}));
    Camera& camera = eye.Add<Camera>();
    camera.fieldOfView = 36;
    return camera;
}

void BakeBackdrops(Baking& baking) {
    Engine engine(baking.SettingsForEngine());
    Service<Rendering>().ApplyQuality(bestQuality);
    for (const Photograph& photograph : photographs) {
        Object& stage = Object::Create(photograph.key);
        Camera& camera = SetUp(stage, photograph);
        do engine.RunFrame(Time::PhysicsStep);
        while (Service<Assets>().IsLoading());
        stage.ForEachInChildren<ParticleSystem>([](ParticleSystem& falling) { falling.Simulate(6); });

        RenderTexture film(width, height);
        camera.RenderNow(film);
        ImageData picture = film.Read();
        picture.mipLevels = 1;  // it fills the screen, and a low quality must not halve it
        picture.lossy = true;
        baking.Add(photograph.key, picture);
        Destroy(stage);
    }
}

RECIPE({.pack = "backdrops",
        .sources = {"content/backdrops", "content/stills", "content/world/models/country/Trees.cpp",
                    "content/world/models/towns/Street.cpp"},
        .bake = BakeBackdrops,
        .after = {"fleet-materials", "menu-yard", "trucks", "trailers", "parts", "clouds", "weather"},
        .usesEngine = true});

}  // namespace
}  // namespace content
