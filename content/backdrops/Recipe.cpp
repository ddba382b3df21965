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

constexpr glm::ivec2 ScreenSize{1920, 1080}, CardSize{880, 600};
constexpr int BestQuality = 3;
constexpr const char* Flagship = "truck_daf_xf_018";
constexpr Color FlagshipRed = Color::Hex(0x9E1A1C);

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

constexpr Location Alps{"2.4", {1430, -3000}, 0}, Meadows{"2.4", {4400, 3375}, 270}, Woods{"2.4", {5120, 2500}, 0};
constexpr Location North{"1.1", {900, 3150}, 260}, Canyon{"4.7", {-4950, -850}, 220};
constexpr Location Harbour{"3.4", {5150, 1625}, 110};

constexpr Photograph Photographs[] = {
    {"loading_sunny_day", Alps, "Sunny", moods::Morning, Flagship, "trailer_electronics_011"},
    {"loading_sunset", Meadows, "Sunny", moods::Sunset, Flagship, "trailer_clothes_009"},
    {"loading_night", Alps, "Sunny", moods::Night, Flagship, "trailer_milk_010"},
    {"loading_rainy_day", Woods, "Rainy", moods::Rain, "truck_hyundai_pavise_004", "trailer_milk_010"},
    {"loading_rainy_night", Meadows, "Rainy", RainyNight, "truck_hyundai_trago_003", "trailer_meat_004"},
    {"loading_snowy_day", North, "Snowy", moods::Snow, Flagship, "trailer_coal_001"},
    {"loading_snowy_night", North, "Snowy", SnowyNight, "truck_caterpillar_ct680_012", "trailer_cold_beverage_013"},
    {"loading_dusty", Canyon, "Dusty", moods::Desert, "truck_caterpillar_ct680_012", "trailer_olive_oil_012"},
    {"loading_online_day", Alps, "Sunny", moods::Noon, "truck_hyundai_trago_003", "trailer_clothes_009", true},

    // The special roads
    {"road_Mountain", {"2.5", {-2012, -2735}, 255}, "Sunny", moods::Morning, Flagship, "trailer_milk_010", false, true},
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
     Flagship,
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
    constexpr float LaneWidth = 3.6f;
    const Vec3 left = normalize(cross(lane[2] - lane[1], Axis::Up));
    for (Vec3& point : lane) point += left * LaneWidth;
    return lane;
}

Object& PutRig(Object& stage, std::span<const Vec3> lane, float metres, std::string_view truck,
               std::string_view trailer, float lamps) {
    constexpr float RigLength = 15;
    Object& tractor = PutTruck(stage, truck, {}, 0, {.rims = 5, .lamps = lamps});
    tractor.SetPose(Along(lane, metres), LookRotation(Along(lane, metres) - Along(lane, metres - RigLength)));
    if (truck == Flagship) OwnMaterialBelow(tractor, names::BodyMaterial)->SetColor("_Color", FlagshipRed);
    PutTrailerBehind(stage, trailer, tractor);
    return tractor;
}

Camera& SetUp(Object& stage, const Photograph& photograph) {
    constexpr float Lead = 75, Gap = 20;
    const std::vector<Vec3> lane = PutLocation(stage, photograph.location);
    Mood mood = photograph.light();
    const Object& hero = PutRig(stage, lane, Lead, photograph.truck, photograph.trailer, mood.night > 0.5f ? 1 : 0.45f);
    if (photograph.inConvoy) {
        PutRig(stage, InnerLane(lane), Lead - Gap, Flagship, "trailer_milk_010", 0.45f);
        PutRig(stage, lane, Lead - 1.6f * Gap, "truck_caterpillar_ct680_012", "trailer_brick_006", 0.45f);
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

// White water that a ship under way leaves behind it. The emitter looks the way in which it spreads.
void AddFoam(Object& ship, Vec3 place, float heading, Vec3 across, float seconds) {
    ParticleSystem& foam = ship.AddChild("Foam").Add<ParticleSystem>();
    foam.Owner().SetLocalPose(place, Euler(0, heading, 0));
    foam.shape = EmitterShape::Box;
    foam.shapeSize = across;
    foam.rate = 160;
    foam.maxParticles = int(foam.rate * seconds);
    foam.lifetime = {0.3f * seconds, seconds};
    foam.speed = {7, 9};
    foam.size = {0.6f, 1.3f};
    foam.sizeOverLife = Curve::Linear(0, 1, 1, 3);
    foam.colorOverLife = Gradient{{}, {{0, 0.7f}, {0.3f, 0.4f}, {1, 0}}};
    foam.softness = 2;
}

// The ferry leaves a port at sunset.
Camera& SetUpCrossing(Object& stage) {
    PutLocation(stage, Harbour);
    Object& ship = stage.AddChild("Ferry");
    ship.SetPose({Harbour.place.x, 4.6f, Harbour.place.y}, Euler(0, Harbour.heading, 0));
    MeshRenderer& hull = ship.Add<MeshRenderer>();
    hull.mesh = Service<Assets>().LoadNow<Mesh>("RoroShip/0-Hull");
    hull.materials = {Service<Assets>().LoadNow<Material>("world/buildings")};

    constexpr float Water = -4.5f, Stem = 97;
    for (float side : {-1.f, 1.f}) {
        AddFoam(ship, {side, Water, Stem}, 180 - side * 50, {1, 0.8f, 2}, 1.6f);
        AddFoam(ship, {10 * side, Water, Stem - 12}, 180 - side * 11, {1, 0.6f, 9}, 8);
    }
    AddFoam(ship, {0, Water, 6}, 180, {17, 0.2f, 2}, 14);

    Mood mood = moods::Sunset();
    mood.sunSide = Harbour.heading - 52;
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
    stage.ForEachInChildren<ParticleSystem>([](ParticleSystem& falling) { falling.Simulate(14); });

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
    Service<Rendering>().ApplyQuality(BestQuality);
    for (const Photograph& photograph : Photographs)
        Shoot(baking, engine, photograph.key, photograph.isCard ? CardSize : ScreenSize,
              [&](Object& stage) -> Camera& { return SetUp(stage, photograph); });
    Shoot(baking, engine, "ferry_crossing", ScreenSize, SetUpCrossing);
}

std::vector<std::string> PacksInThePictures() {
    std::vector<std::string> packs{"fleet-materials", "trucks",  "trailers",    "parts",
                                   "clouds",          "weather", "world-models"};
    for (const Photograph& photograph : Photographs) packs.push_back(world::SceneKey(photograph.location.cell));
    packs.insert(packs.end(), {"world-templates", world::SceneKey(Harbour.cell)});
    return packs;
}

RECIPE({.pack = "backdrops",
        .sources = {"content/backdrops", "content/stills", "content/sky/ShowWeather.cpp", "engine/render"},
        .bake = BakeBackdrops,
        .after = PacksInThePictures(),
        .usesEngine = true});

}  // namespace
}  // namespace content
