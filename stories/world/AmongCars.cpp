#include "stories/world/AmongCars.h"

#include "engine/render/Camera.h"
#include "game/vehicle/physics/MTC_CarControllerV3.h"
#include "game/world/GridLoadManager.h"
#include "game/world/VantSceneManager.h"
#include "game/world/traffic/Traffic.h"
#include "stories/driving/Driver.h"
#include "stories/hud/Roadside.h"

namespace stories {

using namespace game;

Routine SetDown(SerializeVector2Int cell, GroundPose place) {
    Object& mark = Object::Create("Start");
    mark.SetPose(place.position, place.rotation);
    co_await GridLoadManager::Instance->JumpTo(cell, &mark);
    Destroy(mark);
    co_await Until([] { return bool(Traffic::Instance); });
}

Routine JoinLane(Vec2 place, float degrees) {
    co_await Until([] { return bool(Traffic::Instance); });
    const Lanes& lanes = Traffic::Instance->Roads();
    const auto away = [&](const Lanes::Point& point) { return glm::distance(Flat(point.position), place); };
    const float height = std::ranges::min(lanes.Points(), {}, away).position.y;
    int point = lanes.Ahead({place.x, height, place.y}, Euler(0, degrees, 0) * Axis::Forward);
    if (lanes.IsFastLane(point) && lanes.Twin(point) != Lanes::None) point = lanes.Twin(point);

    co_await SetDown(VantSceneManager::Instance->currentGridScene.ScenePart,
                     {lanes[point].position, LookRotation(lanes.Heading(point))});
    co_await Seconds(1.5f);
}

Routine Cruise(Robot& robot, Vec3 goal, std::function<bool()> until) {
    Driver driver(robot, "among cars");
    co_await driver.Run(AsRoutine([&]() -> Routine { co_await driver.Travel(goal); }), std::move(until));
}

Routine LookThrough(Robot& robot, VantCameraType view) {
    while (ActiveCameraType() != view) {
        co_await robot.Tap("cameraButton");
        co_await Seconds(0.5f);
    }
}

int CarsInView(float from, float to) {
    const Frustum view(Camera::Main()->ViewProjection());
    return int(std::ranges::count_if(Traffic::Instance->Cars(), [&](const Ref<TrafficCar>& car) {
        const Vec3 place = car->Owner().Position();
        const float ahead = Truck().Owner().PointToLocal(place).z;
        return ahead > from && ahead < to && view.Touches(place, 0);
    }));
}

}  // namespace stories
