// The views of trucks, trailers and parts.
#include "content/fleet/Names.h"
#include "content/fleet/Rows.h"
#include "engine/assets/Assets.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Rendering.h"
#include "engine/render/effects/WorldSprites.h"
#include "samples/looks/Vehicles.h"

namespace samples {
using namespace content;
namespace {

// A paved yard in the country on a fair morning.
void OpenYard(LookStage& stage, float shadowDistance) {
    Mood morning = moods::Morning();
    morning.sunHeight = 32;
    morning.sunSide = 305;
    stage.sky.Hold(morning);
    stage.Put("MenuYard").Find("Garage")->SetActive(false);
    Service<Rendering>().surroundings.shadowDistance = shadowDistance;
}

Routine Menu(LookStage& stage) {
    Mood dusk = moods::Dusk();
    dusk.wet = 0.75f;
    stage.sky.Hold(dusk);
    Service<Rendering>().surroundings.shadowDistance = 60;
    Object& yard = stage.Put("MenuYard");
    yard.Find("Garage")->Find("PlanarFloor")->SetActive(true);
    const Vec3 place = yard.FindBelow("SpawnPoint")->Position();
    PutTruck(stage, "truck_daf_xf_018", place, 7, {.rims = 5, .lamps = 0.45f, .steering = -17});
    PutTruck(stage, "truck_hyundai_pavise_004", {0, 0.04f, -5.5f});
    stage.Aim(place + Vec3(-6.4f, 1.6f, 9.6f), place + Vec3(-0.5f, 2.25f, -3.2f), 42);
    co_return;
}
LOOK_VIEW("menu", Menu);

// From the driver's seat on the road past the yard.
ViewBuilder Cab(const char* id, int trinkets, Mood (*hour)() = moods::Noon, float glance = -2) {
    return [=](LookStage& stage) -> Routine {
        Mood mood = hour();
        mood.sunSide = 30;
        stage.sky.Hold(mood);
        Service<Rendering>().surroundings.shadowDistance = 60;
        const Object& road = *stage.Put("MenuYard").FindBelow("RoadPoint");
        const float heading = EulerAngles(road.Rotation()).y;
        Object& truck = PutTruck(stage, id, road.Position(), heading, {.lamps = mood.night > 0.5f ? 1 : 0.3f});
        stage.Put("traffic_van", road.PointToWorld({0, 0, 42}), heading);
        stage.Put("traffic_hatchback", road.PointToWorld({-3.6f, 0, 26}), heading + 180);
        for (const auto& [mount, kind] :
             {std::pair("accEmojiPoint", "emoji"), {"accConsolePoint", "console"}, {"accWindowPoint", "window"}})
            stage.Put(Concat("accessory_", kind, "_00", trinkets), {}, 0, truck.FindBelow(mount));
        truck.FindBelow("speedArrow")->SetLocalRotation(Euler(84 * 145.f / 125, 0, 0));
        truck.FindBelow("rpmArrow")->SetLocalRotation(Euler(1400 / RpmArrowMultiplier, 0, 0));
        for (const char* lamp : {"dippedBeamIndicator", "fuelIndicator"}) truck.FindBelow(lamp)->SetActive(true);
        for (const std::string side : {"left", "right"}) {
            Object& mount = *truck.FindBelow(side + "Camera");
            Camera& mirror = mount.Add<Camera>();
            mirror.target = std::make_shared<RenderTexture>(220, 512);
            mirror.fieldOfView = 44;
            mount.SetActive(true);
            Material& glass = truck.FindBelow(side + "MirrorGlass")->Get<MeshRenderer>()->OwnMaterial();
            glass.SetShader("Unlit");
            glass.SetTexture("_MainTex", AsTexture(mirror.target));
        }
        const Object& eye = *truck.FindBelow("insideCameraTransform");
        stage.Aim(eye.Position(), eye.Position() + Euler(0, glance, 0) * eye.DirectionToWorld({0, -0.05f, 1}), 64);
        stage.camera.nearClip = 0.05f;
        co_return;
    };
}
LOOK_VIEW("cab", Cab("truck_man_tgx_022", 0));
LOOK_VIEW("cab-classic", Cab("truck_peterbilt_379_016", 2));
LOOK_VIEW("cab-work", Cab("truck_hyundai_trago_003", 1));
LOOK_VIEW("cab-night", Cab("truck_volvo_vnl_007", 3, moods::Night));
LOOK_VIEW("cab-aside", Cab("truck_daf_xf_018", 3, moods::Morning, 68));

Routine Trucks(LookStage& stage) {
    OpenYard(stage, 130);
    int place = 0;
    for (const TruckRow& truck : TruckRows) {
        const int row = place / 8;
        const float column = float(place % 8) - (row == 2 ? 3 : 3.5f);
        PutTruck(stage, truck.id, {-column * 4.2f, 0, 27 - float(row) * 13}, -27, {.rims = place % 10, .lamps = 0.25f});
        place++;
    }
    stage.Aim({-4, 21, 78}, {0.5f, 1.2f, 13}, 20);
    co_return;
}
LOOK_VIEW("trucks", Trucks);

// Every `step`-th trailer from `first` on.
ViewBuilder Trailers(size_t first, size_t step) {
    return [=](LookStage& stage) -> Routine {
        OpenYard(stage, 130);
        int place = 0;
        for (size_t row = first; row < TrailerRows.size(); row += step, place++)
            PutTrailer(stage, TrailerRows[row].id, {float(1 - place % 3) * 15 + 6, 0, 30 - float(place / 3) * 8.5f},
                       72);
        stage.Aim({0, 36, 78}, {0.6f, 1, 14}, 24);
        co_return;
    };
}
LOOK_VIEW("trailers", Trailers(0, 4));

Routine Traffic(LookStage& stage) {
    OpenYard(stage, 70);
    int place = 0;
    for (std::string_view key : names::TrafficKeys) {
        stage.Put(key, {12 - float(place % 6) * 4.6f - float(place / 6) * 2, 0, 18 - float(place / 6) * 10}, -32);
        place++;
    }
    stage.Aim({-2, 9, 46}, {0.5f, 0.8f, 13}, 32);
    co_return;
}
LOOK_VIEW("traffic", Traffic);

Routine Parts(LookStage& stage) {
    OpenYard(stage, 30);
    PutTruck(stage, "truck_ford_f_max_021", {}, 0,
             {.rims = 6,
              .lamps = 0.3f,
              .steering = -17,
              .bodyKit = "body_kit_001",
              .bullBar = "bar_bull_004",
              .yellowLight = "yellow_light_002",
              .vinyl = "vinyl_001"});
    PutTruck(stage, "truck_peterbilt_379_016", {6.2f, 0, -1.5f}, 0,
             {.rims = 9, .bodyKit = "body_kit_004", .bullBar = "bar_bull_001", .vinyl = "vinyl_007"});
    stage.Aim({-5.2f, 1.5f, 6.2f}, {0.6f, 1.9f, 0}, 42);
    co_return;
}
LOOK_VIEW("parts", Parts);

// As the player mostly sees it.
Routine Rig(LookStage& stage) {
    OpenYard(stage, 60);
    const Object& road = *stage.root.FindBelow("RoadPoint");
    Object& truck =
        PutTruck(stage, "truck_hyundai_trago_003", road.Position(), EulerAngles(road.Rotation()).y, {.lamps = 0.3f});
    PutTrailerBehind(stage, "trailer_clothes_009", truck);
    PutTruck(stage, "truck_kenworth_t660_014", road.PointToWorld({-3.6f, 0, -6}), EulerAngles(road.Rotation()).y);
    stage.Aim(road.PointToWorld({-5.5f, 3.8f, -23}), road.PointToWorld({-1.5f, 1.8f, -6}), 40);
    co_return;
}
LOOK_VIEW("rig", Rig);

Routine RimShapes(LookStage& stage) {
    OpenYard(stage, 20);
    Object& truck = stage.Put("truck_daf_xf_018");
    for (int place = 0; place < 20; place++) {
        const bool front = place < 10;
        Object& wheel = truck.FindBelow(front ? "FrontLeft" : "RearLeft")->Copy(&stage.root);
        wheel.SetPosition({(3 - float(place % 7)) * 1.12f, 2.6f - float(place / 7) * 1.05f, 0});
        wheel.SetRotation(Euler(0, 82, 0));
        stage.Put(Concat(front ? "rim_front_line_00" : "rim_back_line_00", place % 10), {}, 0, &wheel);
    }
    truck.SetActive(false);
    stage.Aim({0, 1.7f, 10}, {0, 1.6f, 0}, 27);
    co_return;
}
LOOK_VIEW("rim-shapes", RimShapes);

// One of the halls in which a truck is shown.
ViewBuilder Hall(const char* key, const char* point, const char* truck, const char* maker) {
    return [=](LookStage& stage) -> Routine {
        stage.sky.Owner().SetActive(false);
        Service<Rendering>().surroundings.reflection = Service<Assets>().Load<Texture>("ShowroomProbe");
        Object& hall = stage.Put(key);
        const Vec3 place = hall.FindBelow(point)->Position();
        PutTruck(stage, truck, place, 0, {.rims = 4, .lamps = 0.4f, .steering = -15});
        hall.FindBelow("companyNameText")->Make<WorldText>([](WorldText& name) {
            name.text = "RIGWAY";
            name.height = 0.5f;
        });
        hall.FindBelow("companyLogoImage")->Make<SpriteRenderer>([](SpriteRenderer& logo) {
            logo.LoadSprite("company_logo_001");
        });
        if (maker) stage.Put(maker, {}, 0, hall.FindBelow("logoParent"));
        stage.Aim(place + Vec3(-7, 1.8f, 8), place + Vec3(0, 2, -1.5f), 40);
        co_return;
    };
}
LOOK_VIEW("showroom", Hall("Showroom", "showroomTruckSpawnPoint", "truck_scania_r620_000", "Sacania"));
LOOK_VIEW("workshop", Hall("CompanyShowroomParent", "SpawnPoint", "truck_international_lonestar_013", nullptr));

}  // namespace
}  // namespace samples
