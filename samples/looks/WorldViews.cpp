// Views of the world's cells, most of them with a rig on the road.
#include "content/sky/Weathers.h"
#include "engine/object/Scene.h"
#include "engine/physics/Physics.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/effects/MirrorFloor.h"
#include "game/core/events/GamePlay.h"
#include "samples/cells/visit/CellVisit.h"
#include "samples/looks/Vehicles.h"

namespace samples {
namespace {

namespace moods = content::moods;

struct Shot {
    Vec3 eye, target;  // seen from the truck's front axle
    float fieldOfView = 50;
};
const Shot Chase{{-4.4f, 4.9f, -25}, {-1.9f, 2.2f, 6}}, Beside{{-10.5f, 5.2f, -27}, {-1.5f, 2, 4}, 48};
const Shot Tractor{{-6, 3.8f, -17}, {-3.2f, 2.2f, 4}, 50}, Oncoming{{-4.4f, 2.9f, 17}, {-0.5f, 2.2f, -5}, 46};
const Shot Ahead{{-8, 2.3f, 15}, {0, 2.4f, -5}, 46}, Close{{-2.4f, 4.4f, -21}, {-1.5f, 2.6f, 10}, 54};

struct RoadView {
    const char* name;
    const char* cell;
    Vec2 place;
    float heading;
    Mood (*mood)();
    float sunSide;  // degrees to the right of the truck's heading
    Shot shot = Chase;
    const char* truck = "truck_daf_xf_018";
    const char* trailer = "trailer_electronics_011";
    const char* weather = nullptr;
};

constexpr const char *RedTruck = "truck_scania_r620_000", *Curtain = "trailer_clothes_009";

const RoadView RoadViews[] = {
    {"highway-noon", "2.4", {4500, 3375}, 90, moods::Noon, 230, Beside, RedTruck, Curtain},
    {"highway-sunset", "2.3", {2300, -3300}, 140, moods::Sunset, -25, Tractor, "truck_kenworth_t660_014", nullptr},
    {"highway-night", "1.5", {-2000, -900}, 130, moods::Night, 22, Beside, RedTruck, Curtain},
    {"highway-rain", "2.4", {5120, 2570}, 0, moods::Rain, 0, Oncoming, RedTruck, Curtain, "Rainy"},
    {"highway-snow", "1.1", {5020, 2620}, 80, moods::Snow, 250, Chase, RedTruck, "trailer_log_023", "Snowy"},
    {"town", "2.4", {-1960, -1200}, 50, moods::Noon, 170, Close, "truck_vw_meteor_017", nullptr},
    {"desert", "3.8", {470, -3930}, 166, moods::Desert, -50, Ahead, "truck_kenworth_t680_001", "trailer_gasoline_022"},
    {"mountains",
     "2.4",
     {1480, -3050},
     190,
     moods::Morning,
     240,
     Beside,
     "truck_ford_f_max_021",
     "trailer_concrete_pipe_034"},
    {"alps", "2.4", {1700, 300}, 180, moods::Noon, 110},
    {"city", "1.5", {1375, 700}, 0, moods::Noon, 220},
    {"night", "3.2", {-1760, -2050}, 200, moods::Night, 10},
    {"village", "2.4", {-4250, -2980}, 225, moods::Noon, 220},
    {"interchange", "1.5", {1605, -2900}, 175, moods::Noon, 220},
    {"tunnel", "2.4", {1462, -4020}, 175, moods::Noon, 220},
    {"in-the-tunnel", "2.4", {1512, -4373}, 175, moods::Night, 220},
    {"causeway", "5.7", {3890, 1610}, 230, moods::Desert, 120},
    {"quarry", "3.4", {-1375, -1875}, 40, moods::Noon, 200},
    {"strait", "3.5", {5500, -960}, 85, moods::Noon, 220},
    {"nile", "4.5", {1050, 700}, 100, moods::Desert, 220},
    {"dunes", "5.4", {1500, 2500}, 270, moods::Desert, 120},
    {"ice", "1.1", {-3300, 3200}, 0, moods::Morning, 220},
};

void PutTraffic(LookStage& stage, const LaneRoute& route, std::initializer_list<float> distances) {
    constexpr const char* Cars[] = {"traffic_saloon", "traffic_van", "traffic_estate", "traffic_lorry",
                                    "traffic_hatchback"};
    constexpr uint32_t Paints[] = {0x24567A, 0xE8E8E4, 0xC23A21, 0x7E868E};
    for (const float metres : distances) {
        const RoadPose pose = route.PoseAt(metres, 3);
        Object& car = stage.Put(Cars[size_t(metres) % std::size(Cars)]);
        car.SetPose(pose.position, pose.rotation);
        for (MeshRenderer* part : car.GetAllInChildren<MeshRenderer>()) {
            part->paint = Color::Hex(Paints[size_t(metres) % std::size(Paints)]);
            part->lamps = stage.sky.CurrentMood().night;
        }
    }
}

Routine ShowRoad(LookStage& stage, RoadView view) {
    constexpr float Behind = 30;
    CellVisit visit;
    co_await visit.Open(view.cell);
    const Vec3 back = Euler(0, view.heading, 0) * Axis::Forward * Behind;
    const LaneRoute lane = visit.RouteFrom(view.place - Vec2(back.x, back.z), view.heading, 400);
    const RoadPose pose = lane.PoseAt(Behind, 8);
    const float heading = EulerAngles(pose.rotation).y;

    Mood mood = view.mood();
    mood.sunSide = heading + view.sunSide;
    if (view.weather) content::ShowWeather(stage.sky, view.weather);
    stage.sky.Hold(mood);
    stage.sky.Update();

    Object& truck = PutTruck(stage, view.truck, {}, 0, {.lamps = mood.night > 0.1f || view.weather ? 1.0f : 0.0f});
    truck.SetPose(pose.position, pose.rotation);
    if (view.trailer) PutTrailerBehind(stage, view.trailer, truck);
    if (mood.wet > 0) truck.AddChild("Wet road").Add<MirrorFloor>();
    const Vec3 oncoming = lane.PointAt(Behind + 190);
    PutTraffic(stage, lane, {Behind + 74});
    PutTraffic(stage, visit.RouteFrom({oncoming.x, oncoming.z}, heading + 180, 200), {43, 145});
    stage.Aim(pose.At(view.shot.eye), pose.At(view.shot.target), view.shot.fieldOfView);
}

// Shut, with the train passing.
Routine LevelCrossing(LookStage& stage) {
    const Shot waiting{{-5, 3, -9}, {-0.5f, 2.6f, 26}, 42};
    co_await ShowRoad(stage,
                      {"crossing", "2.4", {3850, 3375}, 90, moods::Noon, 220, waiting, "truck_daf_xf_018", nullptr});
    co_await CellVisit::Settle();
    game::Vant::Events::GamePlay::trafficLightColor.Raise(game::TrafficLightColor::Red);
    constexpr float UntilItCrosses = 8.7f;
    co_await Seconds(UntilItCrosses);
}

Routine FillingStation(LookStage& stage) {
    CellVisit visit;
    co_await visit.Open("2.4");
    const RoadPose bay = visit.PointOf("Lausanne", "fuelSpawnPointList");
    const float heading = EulerAngles(bay.rotation).y;
    Mood mood = moods::Sunset();
    mood.sunSide = heading + 60;
    mood.sunHeight = 11;
    mood.night = 0.5f;
    stage.sky.Hold(mood);
    PutTruck(stage, "truck_kenworth_t660_014", bay.At({0, 0, 4}), heading, {.lamps = 0.5f});
    stage.Put("traffic_estate", bay.At({-9, 0, 1}), heading);
    stage.Aim(bay.At({-13.5f, 2.1f, 22}), bay.At({-1, 3.2f, 0}), 52);
}

struct AirView {
    const char* name;
    const char* cell;
    Vec2 place;
    float height, pitch, heading;
};

const AirView AirViews[] = {
    {"from-above", "2.4", {-4375, -3125}, 420, 90, 0}, {"plan", "1.5", {1375, 1375}, 900, 90, 0},
    {"junction", "3.4", {1875, 2375}, 240, 90, 0},     {"home-city", "2.4", {-1900, -1290}, 55, 11, 12},
    {"harbour", "1.4", {-5010, 920}, 30, 11, 50},
};

Routine ShowFromAir(LookStage& stage, AirView view) {
    CellVisit visit;
    co_await visit.Open(view.cell);
    co_await visit.Furnish();
    const float ground = std::max(0.0f, Raycast({view.place.x, 2000, view.place.y}, Axis::Down)->point.y);
    stage.sky.Hold(moods::Noon());
    stage.camera.fog = view.pitch < 90;
    stage.camera.nearClip = view.height / 20;
    stage.camera.Owner().SetPose({view.place.x, ground + view.height, view.place.y},
                                 Euler(view.pitch, view.heading, 0));
}

[[maybe_unused]] const bool registered = [] {
    for (const RoadView& view : RoadViews)
        AddLookView(view.name, [&view](LookStage& stage) { return ShowRoad(stage, view); });
    for (const AirView& view : AirViews)
        AddLookView(view.name, [&view](LookStage& stage) { return ShowFromAir(stage, view); });
    AddLookView("crossing", LevelCrossing);
    return AddLookView("filling-station", FillingStation);
}();

}  // namespace
}  // namespace samples
