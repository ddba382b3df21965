// The views from the driver's seat, on a country road.
#include "content/fleet/Rows.h"
#include "content/sky/Weathers.h"
#include "content/tables/Layers.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Rendering.h"
#include "samples/cells/visit/CellVisit.h"
#include "samples/looks/Vehicles.h"

namespace samples {
using namespace content;
namespace {

struct CabView {
    const char* truck;
    int trinkets = 0;  // the number of its accessories
    Mood (*light)() = engine::moods::Noon;
    float glance = -2;  // degrees to the right
};

void ShowMirror(Object& truck, const std::string& side) {
    Object& mount = *truck.FindBelow(side + "Camera");
    Camera& mirror = mount.Add<Camera>();
    mirror.target = std::make_shared<RenderTexture>(448, 448, Refresh::AsMirror);
    mirror.layers = ~MaskOf(Layer::Truck_Interiors, Layer::Rim);
    mirror.shadows = false;
    mirror.fieldOfView = 44;
    mount.SetActive(true);
    Material& glass = truck.FindBelow(side + "MirrorGlass")->Get<MeshRenderer>()->OwnMaterial();
    glass.SetShader("Unlit");
    glass.SetTexture("_MainTex", AsTexture(mirror.target));
}

void ShowCruising(Object& truck) {
    truck.FindBelow("speedArrow")->SetLocalRotation(Euler(84 * 145.f / 125, 0, 0));
    truck.FindBelow("rpmArrow")->SetLocalRotation(Euler(1400 / RpmArrowMultiplier - RpmArrowIdle, 0, 0));
    for (const char* lamp : {"dippedBeamIndicator", "fuelIndicator"}) truck.FindBelow(lamp)->SetActive(true);
}

void ShowWiping(Object& truck) {
    for (const char* name : {"frontRainWindow", "leftRainWindow", "bugWindow", "wiperIndicator"})
        truck.FindBelow(name)->SetActive(true);
    for (Object* wiper : truck.FindBelow("wipers")->Children()) {
        const Quat raised = truck.FindBelow("wipersAnimatedPoint")->Child(wiper->SiblingIndex())->LocalRotation();
        wiper->SetLocalRotation(Slerp(wiper->LocalRotation(), raised, 0.6f));
    }
}

Routine ShowCab(LookStage& stage, CabView view) {
    CellVisit visit;
    co_await visit.Open("2.4");
    const RoadPose road = visit.RouteFrom({4420, 3375}, 90, 60).PoseAt(30, 8);
    const float heading = EulerAngles(road.rotation).y;
    Mood mood = view.light();
    mood.sunSide = heading - 60;
    stage.sky.Hold(mood);
    Service<Rendering>().surroundings.shadowDistance = 110;
    stage.Put("traffic_van", road.At({0, 0, 42}), heading);
    stage.Put("traffic_hatchback", road.At({-3.6f, 0, 26}), heading + 180);

    Object& truck = PutTruck(stage, view.truck, road.position, heading, {.lamps = mood.night > 0.5f ? 1 : 0.3f});
    PutTrailerBehind(stage, "trailer_clothes_009", truck);
    const std::pair<const char*, const char*> mounts[] = {{"accEmojiPoint", "emoji"},
                                                          {"accConsolePoint", "console"},
                                                          {"accWindowPoint", "window"},
                                                          {"accFanPoint", "fan"},
                                                          {"accWindshieldPoint", "windshield"}};
    for (const auto& [mount, kind] : mounts)
        stage.Put(Concat("accessory_", kind, "_00", view.trinkets), {}, 0, truck.FindBelow(mount));
    ShowCruising(truck);
    if (mood.wet > 0) ShowWiping(truck);
    for (const char* side : {"left", "right"}) ShowMirror(truck, side);

    const Object& eye = *truck.FindBelow("insideCameraTransform");
    stage.Aim(eye.Position(), eye.Position() + Euler(0, view.glance, 0) * eye.DirectionToWorld({0, -0.03f, 1}), 68);
    stage.camera.nearClip = 0.05f;
}

ViewBuilder Cab(CabView view) {
    return [view](LookStage& stage) { return ShowCab(stage, view); };
}

LOOK_VIEW("cab", Cab({"truck_man_tgx_022"}));
LOOK_VIEW("cab-aside", Cab({"truck_daf_xf_018", 3, engine::moods::Morning, 62}));
LOOK_VIEW("cab-classic", Cab({"truck_peterbilt_379_016", 1}));
LOOK_VIEW("cab-night", Cab({"truck_volvo_vnl_007", 2, engine::moods::Night}));
LOOK_VIEW("cab-rain", Cab({"truck_hyundai_trago_003", 1, content::moods::Rain}));

}  // namespace
}  // namespace samples
