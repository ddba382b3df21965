// Brings a cab to life: its interior, the cameras of its mirrors, and the light that falls in through its windows.
#include "content/tables/Layers.h"
#include "engine/render/Camera.h"
#include "game/vehicle/assembly/Parts.h"
#include "game/vehicle/cab/InteriorNavTexture.h"
#include "game/vehicle/cab/InteriorSystem.h"
#include "game/vehicle/cab/RearViewMirror.h"
#include "game/vehicle/records/TruckProperties.h"

namespace game::assembly {
namespace {

void AddMirror(Object& eye) {
    Camera& camera = eye.Add<Camera>();
    camera.fieldOfView = 42;
    camera.shadows = false;
    camera.order = -1;
    camera.target = std::make_shared<RenderTexture>(448, 448, Refresh::AsMirror);
    eye.Add<RearViewMirror>();
}

}  // namespace

void AddCab(Object& model, bool isPlayers) {
    AddMirror(Part(model, "leftCamera"));
    AddMirror(Part(model, "rightCamera"));
    InteriorSystem& interior = model.Add<InteriorSystem>();
    interior.isPlayers = isPlayers;
    if (!isPlayers) return;

    interior.interiorLight = Part(model, "TruckHead").AddChild("Daylight").Add<Light>();
    interior.interiorLight->intensity = 0;
    interior.interiorLight->range = 3;
    interior.interiorLight->layers = MaskOf(content::Layer::Truck_Interiors);
}

void FurnishCab(const TruckProperties& truck, const Object& visibleModel) {
    truck.leftCamera->Get<RearViewMirror>()->SetGlass(Part(visibleModel, "leftMirrorGlass"));
    truck.rightCamera->Get<RearViewMirror>()->SetGlass(Part(visibleModel, "rightMirrorGlass"));
    if (Object* screen = visibleModel.FindBelow("navigationScreen")) {
        screen->Add<InteriorNavTexture>();
        screen->SetActive(true);
    }
    // The drops go down with their window.
    if (truck.leftRainWindow) truck.leftRainWindow->SetParent(truck.LWindow.Get());
    if (truck.rightRainWindow) truck.rightRainWindow->SetParent(truck.RWindow.Get());
    truck.Owner().Get<InteriorSystem>()->TakeParts();
}

}  // namespace game::assembly
