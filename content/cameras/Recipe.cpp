// What the camera director draws into, the camera that sits in a showroom truck, and the source of placeless sounds.
#include "content/bake/Recipe.h"
#include "engine/render/Texture.h"

namespace content {
namespace {

Template ShowroomInteriorCamera() {
    TemplateObject seat{"ShowroomInteriorCamera"};
    seat.Add("Camera").Set("fieldOfView", 64).Set("nearClip", 0.1f).Set("farClip", 120);
    seat.Add("rotationCamera").Set("MinX", -25).Set("MaxX", 45).Set("Speed", 1.5f);
    return Template(seat);
}

Template PlacelessSource() {
    TemplateObject object{"AudioSource"};
    object.Add("AudioSource").Set("spatialBlend", 0).Set("doppler", 0);
    return Template(object);
}

void Bake(Baking& baking) {
    baking.Add("Cameras/MiniWorldMap", RenderTextureData{384, 384, Refresh::EveryNthFrame});
    baking.Add("Cameras/WorldMap", RenderTextureData{1280, 720});
    baking.Add("Cameras/TrailerConnector", RenderTextureData{320, 320, Refresh::AsMirror});
    baking.Add("ShowroomInteriorCamera", ShowroomInteriorCamera());
    baking.Add("AudioSource", PlacelessSource());
}

RECIPE({.pack = "cameras",
        .sources = {"content/cameras", "engine/assets/ObjectTree.cpp", "engine/assets/Template.cpp"},
        .bake = Bake});

}  // namespace
}  // namespace content
