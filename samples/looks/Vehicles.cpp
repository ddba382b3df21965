#include "samples/looks/Vehicles.h"

#include "content/fleet/Names.h"
#include "content/fleet/Rows.h"
#include "engine/render/MeshRenderer.h"

namespace samples {
using namespace content;
namespace {

void PutShapedPart(LookStage& stage, const char* key, std::string_view id, Object& truck) {
    if (key) stage.Put(key, {}, 0, &truck).Find(id)->SetActive(true);
}

void AddFlares(Object& truck, std::string_view group, uint32_t color, float size, float brightness) {
    for (Object* place : truck.FindBelow(group)->Children())
        place->Make<LensFlare>([&](LensFlare& flare) {
            flare.color = Color::Hex(color);
            flare.size = size;
            flare.brightness = brightness;
            flare.openAngle = 200;
        });
}

}  // namespace

Object& PutTruck(LookStage& stage, std::string_view id, Vec3 position, float yaw, const Outfit& outfit) {
    Object& truck = stage.Put(id, position, yaw);
    stage.Put(Concat(id, names::VisualSuffix), {}, 0, &truck);
    for (Object* wheel : truck.Find("Wheels")->Children()) {
        const bool front = wheel->name.starts_with("Front");
        stage.Put(Concat(front ? "rim_front_line_00" : "rim_back_line_00", outfit.rims), {},
                  wheel->LocalPosition().x < 0 ? 0 : 180, wheel);
        if (front) wheel->SetLocalRotation(Euler(0, outfit.steering, 0));
    }
    if (!outfit.bodyKit) stage.Put(Concat(id, names::StockKitSuffix), {}, 0, &truck);
    PutShapedPart(stage, outfit.bodyKit, id, truck);
    PutShapedPart(stage, outfit.yellowLight, id, truck);
    if (outfit.bullBar) stage.Put(outfit.bullBar, {}, 0, truck.FindBelow("barBullPoint"));

    Material& paint = *OwnMaterialBelow(truck, names::BodyMaterial);
    paint.SetFloat("_Lamps", outfit.lamps);
    if (outfit.vinyl) {
        paint.SetColor("_Color", {});
        paint.LoadTexture("_MainTex", Concat(outfit.vinyl, "_mid"));
    }
    if (outfit.lamps > 0.35f) {
        AddFlares(truck, "FrontLights", 0xFFF1DA, 0.8f, outfit.lamps);
        AddFlares(truck, "BrakeLights", 0xFF3020, 0.35f, outfit.lamps);
        AddFlares(truck, "NightWhiteLights", 0xFFF1DA, 0.3f, outfit.lamps);
        AddFlares(truck, "NightOrangeLights", 0xFFA040, 0.14f, outfit.lamps);
    }
    truck.FindBelow("lowFrontLensLightHigh")->SetActive(outfit.lamps > 0.5f);
    return truck;
}

Object& PutTrailer(LookStage& stage, std::string_view id, Vec3 position, float yaw) {
    Object& trailer = stage.Put(id, position + Axis::Up * CouplingHeight, yaw);
    const std::string wheel = Concat("TrailerWheels/", FindRow(TrailerRows, id)->wheelValue - 1);
    for (Object* hub : trailer.Find("wheelsPositions")->Children())
        stage.Put(wheel, {}, hub->LocalPosition().x < 0 ? 180 : 0, hub);
    return trailer;
}

Object& PutTrailerBehind(LookStage& stage, std::string_view id, Object& truck, float bend) {
    Object& trailer = PutTrailer(stage, id, {});
    trailer.SetPosition(truck.FindBelow("jointTrailer")->Position());
    trailer.SetRotation(truck.Rotation() * Euler(0, bend, 0));
    trailer.Find("legs")->SetLocalPosition({0, 0.4f, 0});
    return trailer;
}

}  // namespace samples
