// The pictures of log-in, loading screen, ferry crossing and special roads: photographs of the game's own world.
//
// The truck stands in the left half, so that buttons and text have the right side and the foot of the picture.
#include "content/bake/Recipe.h"

#include "content/backdrops/Location.h"
#include "content/fleet/Names.h"
#include "content/sky/Weathers.h"
#include "content/stills/Vehicles.h"
#include "content/world/Records.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Rendering.h"
#include "engine/render/Sky.h"
#include "engine/render/effects/ParticleSystem.h"

namespace content {
namespace {

constexpr glm::ivec2 screenSize{1920, 1080}, cardSize{880, 600};
constexpr int bestQuality = 3;
constexpr const char* flagship = "truck_daf_xf_018";
constexpr Color flagshipRed = Color::Hex(0x9E1A1C);

struct Photograph {
    const char* key;
    Location location;
    const char* weather;
    Mood (*light)();
    const char* truck;
    const char* trailer;
    bool inConvoy = false;
    bool isCard = false;  // small, and from farther off, so that the land shows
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

constexpr Location alps{"2.4", {1430, -3000}, 0}, meadows{"2.4", {4400, 3375}, 270}, woods{"2.4", {5120, 2500}, 0};
constexpr Location north{"1.1", {900, 3150}, 260}, canyon{"4.7", {-4950, -850}, 220};
constexpr Location harbour{"3.4", {5150, 1625}, 110};

constexpr Photograph photographs[] = {
    {"loading_sunny_day", alps, "Sunny", moods::Morning, flagship, "trailer_electronics_011"},
    {"loading_sunset", meadows, "Sunny", moods::Sunset, flagship, "trailer_clothes_009"},
    {"loading_night", alps, "Sunny", moods::Night, flagship, "trailer_milk_010"},
    {"loading_rainy_day", woods, "Rainy", moods::Rain, "truck_hyundai_pavise_004", "trailer_milk_010"},
    {"loading_rainy_night", meadows, "Rainy", RainyNight, "truck_hyundai_trago_003", "trailer_meat_004"},
    {"loading_snowy_day", north, "Snowy", moods::Snow, flagship, "trailer_coal_001"},
    {"loading_snowy_night", north, "Snowy", SnowyNight, "truck_caterpillar_ct680_012", "trailer_cold_beverage_013"},
    {"loading_dusty", canyon, "Dusty", moods::Desert, "truck_caterpillar_ct680_012", "trailer_olive_oil_012"},
    {"loading_online_day", alps, "Sunny", moods::Noon, "truck_hyundai_trago_003", "trailer_clothes_009", true},

    // The special roads
    {"road_Mountain", {"2.5", {-2012, -2735}, 255}, "Sunny", moods::Morning, flagship, "trailer_milk_010", false, true},
    {"road_Marble",
     {"3.4", {-1008, -2459}, 290},
     "Sunny",
     moods::Noon,
     "truck_hyundai_pavise_004",
     "trailer_brick_006",
     false,
     true},
    {"road_CoalMine",
     {"3.1", {-3143, -5023}, 295},
     "Sunny",
     moods::Morning,
     "truck_caterpillar_ct680_012",
     "trailer_coal_001",
     false,
     true},
    {"road_Mine",
     {"2.8", {148, 4386}, 50},
     "Sunny",
     moods::Desert,
     "truck_hyundai_trago_003",
     "trailer_coal_001",
     false,
     true},
    {"road_Frozen",
     {"1.1", {-3909, 2060}, 335},
     "Snowy",
     moods::Snow,
     flagship,
     "trailer_cold_beverage_013",
     false,
     true},
    {"road_Volcano",
     {"4.4", {4948, -1516}, 200},
     "Sunny",
     moods::Sunset,
     "truck_hyundai_trago_003",
     "trailer_olive_oil_012",
     false,
     true},
};

Vec3 Along(std::span<const Vec3> lane, float metres) {
    while (lane.size() > 2 && metres > distance(lane[0], lane[1])) {
        metres -= distance(lane[0], lane[1]);
        lane = lane.subspan(1);
    }
    return mix(lane[0], lane[1], metres / distance(lane[0], lane[1]));
}

std::vector<Vec3> InnerLane(std::vector<Vec3> lane) {
    constexpr float laneWidth = 3.6f;
    const Vec3 left = normalize(cross(lane[2] - lane[1], Axis::Up));
    for (Vec3& point : lane) point += left * laneWidth;
    return lane;
}

Object& PutRig(Object& stage, std::span<const Vec3> lane, float metres, std::string_view truck,
               std::string_view trailer, float lamps) {
    constexpr float rigLength = 15;
    Object& tractor = PutTruck(stage, truck, {}, 0, {.rims = 5, .lamps = lamps});
    tractor.SetPose(Along(lane, metres), LookRotation(Along(lane, metres) - Along(lane, metres - rigLength)));
    if (truck == flagship) OwnMaterialBelow(tractor, names::BodyMaterial)->SetColor("_Color", flagshipRed);
    PutTrailerBehind(stage, trailer, tractor);
    return tractor;
}

Camera& SetUp(Object& stage, const Photograph& photograph) {
    constexpr float lead = 75, gap = 20;
    const std::vector<Vec3> lane = PutLocation(stage, photograph.location);
    Mood mood = photograph.light();
    const Object& hero = PutRig(stage, lane, lead, photograph.truck, photograph.trailer, mood.night > 0.5f ? 1 : 0.45f);
    if (photograph.inConvoy) {
        PutRig(stage, InnerLane(lane), lead - gap, flagship, "trailer_milk_010", 0.45f);
        PutRig(stage, lane, lead - 1.6f * gap, "truck_caterpillar_ct680_012", "trailer_brick_006", 0.45f);
    }

    mood.sunSide = hero.WorldEuler().y - (mood.sunHeight < 12 ? 128 : 50);
    Sky& sky = stage.AddChild("Sky").Add<Sky>();
    ShowWeather(sky, photograph.weather);
    sky.Hold(mood);
    Service<Rendering>().surroundings.shadowDistance = 90;

    Object& eye = stage.AddChild("Camera");
    eye.SetPosition(hero.PointToWorld(photograph.isCard ? Vec3(-7, 7, 25) : Vec3(-5, 1.45f, 13)));
    eye.LookAt(hero.PointToWorld(photograph.isCard ? Vec3(0, 3, -6) : Vec3(-3.3f, 2.2f, -2)));
    Camera& camera = eye.Add<Camera>();
    camera.fieldOfView = 40;
    return camera;
}

// The ferry leaves a port at sunset.
Camera& SetUpCrossing(Object& stage) {
    PutLocation(stage, harbour);
    Object& ship = stage.AddChild("Ferry");
    ship.SetPose({harbour.place.x, 4.6f, harbour.place.y}, Euler(0, harbour.heading, 0));
    MeshRenderer& hull = ship.Add<MeshRenderer>();
    hull.mesh = Service<Assets>().LoadNow<Mesh>("RoroShip/0-Hull");
    hull.materials = {Service<Assets>().LoadNow<Material>("world/buildings")};

    Mood mood = moods::Sunset();
    mood.sunSide = harbour.heading - 52;
    Sky& sky = stage.AddChild("Sky").Add<Sky>();
    ShowWeather(sky, "Sunny");
    sky.Hold(mood);

    Object& eye = stage.AddChild("Camera");
    eye.SetPosition(ship.PointToWorld({-62, 3, 142}));
    eye.LookAt(ship.PointToWorld({0, 4, 68}));
    Camera& camera = eye.Add<Camera>();
    camera.fieldOfView = 38;
    return camera;
}

void Shoot(Baking& baking, Engine& engine, const char* key, glm::ivec2 size,
           const std::function<Camera&(Object&)>& setUp) {
    Object& stage = Object::Create(key);
    Camera& camera = setUp(stage);
    do engine.RunFrame(Time::PhysicsStep);
    while (Service<Assets>().IsLoading());
    stage.ForEachInChildren<ParticleSystem>([](ParticleSystem& falling) { falling.Simulate(6); });

    RenderTexture film(size.x, size.y);
    camera.RenderNow(film);
    ImageData picture = film.Read();
    picture.mipLevels = 1;  // it fills the screen, and a low quality must not halve it
    picture.lossy = true;
    baking.Add(key, picture);
    Destroy(stage);
}

void BakeBackdrops(Baking& baking) {
    Engine engine(baking.SettingsForEngine());
    Service<Assets>().MountDeliveredGroups();
    Service<Rendering>().ApplyQuality(bestQuality);
    for (const Photograph& photograph : photographs)
        Shoot(baking, engine, photograph.key, photograph.isCard ? cardSize : screenSize,
              [&](Object& stage) -> Camera& { return SetUp(stage, photograph); });
    Shoot(baking, engine, "ferry_crossing", screenSize, SetUpCrossing);
}

std::vector<std::string> PacksInThePictures() {
    std::vector<std::string> packs{"fleet-materials", "trucks",  "trailers",    "parts",
                                   "clouds",          "weather", "world-models"};
    for (const Photograph& photograph : photographs) packs.push_back(world::SceneKey(photograph.location.cell));
    packs.insert(packs.end(), {"world-templates", world::SceneKey(harbour.cell)});
    return packs;
}

RECIPE({.pack = "backdrops",
        .sources = {"content/backdrops", "content/stills", "content/sky/ShowWeather.cpp", "engine/render"},
        .bake = BakeBackdrops,
        .after = PacksInThePictures(),
        .usesEngine = true});

}  // namespace
}  // namespace content
