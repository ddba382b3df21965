// Sheets of one rig on one road: in every weather at some hours, and through a whole day. And a bolt of lightning.
#include "content/sky/Weathers.h"
#include "engine/render/Rendering.h"
#include "engine/render/Shapes.h"
#include "engine/render/effects/MirrorFloor.h"
#include "engine/render/effects/ParticleSystem.h"
#include "game/world/weather/Lightning.h"
#include "game/world/weather/SceneFog.h"
#include "samples/cells/visit/CellVisit.h"
#include "samples/looks/Vehicles.h"

namespace samples {
namespace {

struct Moment {
    std::string_view weather;
    float hour;
    bool fromCab = false;
};

/// As if it had come along the road for the last second.
void LeaveSpray(Object& spray) {
    constexpr float Speed = 18, Step = 0.02f;
    const Vec3 now = spray.Position();
    for (int stepsAgo = 50; stepsAgo >= 0; --stepsAgo) {
        spray.SetPosition(now - spray.Forward() * (Speed * Step * float(stepsAgo)));
        for (ParticleSystem* mist : spray.GetAllInChildren<ParticleSystem>()) mist->Simulate(Step);
    }
}

class Drive {
public:
    explicit Drive(LookStage& stage) : stage(stage) {}

    Routine Begin() {
        CellVisit visit;
        co_await visit.Open("2.4");
        pose = visit.RouteFrom({4470, 3375}, 90, 100).PoseAt(30, 8);
    }

    Routine Show(Moment moment) {
        content::ShowWeather(stage.sky, moment.weather);
        stage.sky.SetHour(moment.hour);
        const bool late = moment.hour > 22;
        stage.sky.north = EulerAngles(pose.rotation).y + (late ? 195 : 110);  // the moon, or else the sunset, is ahead
        stage.sky.Update();
        Service<Rendering>().surroundings.fog = {true, game::SceneFog::TargetDensity(stage.sky)};
        stage.sky.Owner().Find("Weather")->SetPosition(pose.position);

        Destroy(rig);
        rig = stage.root.AddChild("Rig");
        const float lamps = stage.sky.CurrentMood().night > 0.25f;
        Object& truck = content::PutTruck(*rig, "truck_scania_r620_000", {}, 0, {.lamps = lamps});
        truck.SetPose(pose.position, pose.rotation);
        truck.AddChild("Wet road").Add<MirrorFloor>();
        Object& trailer = content::PutTrailerBehind(*rig, "trailer_clothes_009", truck);
        if (const bool rains = moment.weather == "Rainy"; rains || moment.weather == "Snowy") {
            using namespace content::WeatherKey;
            LeaveSpray(stage.Put(rains ? TruckRainSpray : TruckSnowSpray, {0, 0.68f, -0.7f}, 0, &truck));
            LeaveSpray(stage.Put(rains ? TrailerRainSpray : TrailerSnowSpray, {0, -0.4f, -7}, 0, &trailer));
        }

        const Vec3 seat = truck.FindBelow("insideCameraTransform")->Position();
        moment.fromCab ? stage.Aim(seat, seat + truck.Forward(), 62)
                       : stage.Aim(pose.At({-7, 5.2f, -25}), pose.At({-1.9f, 4.2f, 6}), 52);
        stage.camera.nearClip = moment.fromCab ? 0.08f : 0.4f;
        co_await Frames(2);
    }

    RoadPose pose;

private:
    LookStage& stage;
    Ref<Object> rig;
};

Routine ShowSheet(LookStage& stage, std::vector<Moment> moments) {
    constexpr int Columns = 4, Rows = 3, SheetLayer = 30;
    const glm::ivec2 tile = Rendering::ScreenSize() / glm::ivec2(Columns, Rows);
    Drive drive(stage);
    co_await drive.Begin();
    Object& sheet = stage.root.AddChild("Sheet");
    for (int place = 0; const Moment& moment : moments) {
        co_await drive.Show(moment);
        const auto picture = std::make_shared<RenderTexture>(tile.x, tile.y);
        stage.camera.RenderNow(*picture);
        const Vec2 middle = Vec2(place % Columns, -(place / Columns)) - Vec2(Columns - 1, 1 - Rows) / 2.0f;
        MeshRenderer& quad = AddShape(&sheet, QuadMesh(tile - 2), {middle * Vec2(tile), 0}, "Unlit");
        quad.OwnMaterial().SetTexture("_MainTex", MakeTexture(picture->Read()));
        place++;
    }
    sheet.SetLayerWithChildren(SheetLayer);
    stage.Aim({0, 0, -10}, {}, 50);
    stage.camera.layers = MaskOf(SheetLayer);
    stage.camera.orthographic = true;
    stage.camera.orthographicSize = float(Rendering::ScreenSize().y) / 2;
    stage.camera.clear = Clear::Color;
}

ViewBuilder EveryWeather(float hour, bool fromCab = false) {
    return [=](LookStage& stage) {
        std::vector<Moment> moments;
        for (const content::Weather& weather : content::Weathers()) moments.push_back({weather.name, hour, fromCab});
        moments.push_back({"Sunny", hour, !fromCab});
        return ShowSheet(stage, moments);
    };
}
LOOK_VIEW("weathers-dawn", EveryWeather(5.9f));
LOOK_VIEW("weathers-noon", EveryWeather(12));
LOOK_VIEW("weathers-sunset", EveryWeather(18.1f));
LOOK_VIEW("weathers-dusk", EveryWeather(19));
LOOK_VIEW("weathers-night", EveryWeather(23));
LOOK_VIEW("weathers-cab", EveryWeather(15, true));
LOOK_VIEW("weathers-cab-night", EveryWeather(23, true));

Routine WholeDay(LookStage& stage) {
    std::vector<Moment> moments;
    for (const float hour : {4.6f, 5.3f, 7.0f, 12.0f, 17.0f, 18.2f, 18.6f, 18.9f, 19.2f, 19.6f, 20.5f, 1.0f})
        moments.push_back({"Sunny", hour});
    return ShowSheet(stage, moments);
}
LOOK_VIEW("whole-day", WholeDay);

Routine LightningAtDusk(LookStage& stage) {
    Drive drive(stage);
    co_await drive.Begin();
    co_await drive.Show({"Rainy", 19.1f});
    Object& strike = stage.Put(content::WeatherKey::LightningStrike, drive.pose.At({-90, 230, 620}));
    co_await Frames(2);
    Destroy(strike.Get<game::Lightning>());  // so that the bolt stays
}
LOOK_VIEW("lightning", LightningAtDusk);

}  // namespace
}  // namespace samples
