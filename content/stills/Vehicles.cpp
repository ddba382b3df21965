#include "content/stills/Vehicles.h"

#include "content/fleet/Names.h"
#include "content/fleet/Rows.h"
#include "engine/assets/Template.h"
#include "engine/render/Light.h"
#include "engine/render/MeshRenderer.h"

namespace content {
namespace {

void PutShapedPart(const char* key, std::string_view id, Object& truck) {
    if (key) Put(truck, key).Find(id)->SetActive(true);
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

Object& Put(Object& parent, std::string_view key, Vec3 position, float yaw) {
    Object* made = InstantiateNow(key, {.parent = &parent});
    if (!made) throw InputError(Concat("there is no template ", key));
    made->SetLocalPose(position, Euler(0, yaw, 0));
    return *made;
}

Object& PutTruck(Object& stage, std::string_view id, Vec3 position, float yaw, const Outfit& outfit) {
    Object& truck = Put(stage, id, position, yaw);
    Put(truck, Concat(id, names::VisualSuffix));
    for (Object* wheel : truck.Find("Wheels")->Children()) {
        const bool front = wheel->name.starts_with("Front");
        Put(*wheel, Concat(front ? "rim_front_line_00" : "rim_back_line_00", outfit.rims), {},
            wheel->LocalPosition().x < 0 ? 0 : 180);
        if (front) wheel->SetLocalRotation(Euler(0, outfit.steering, 0));
    }
    if (!outfit.bodyKit) Put(truck, Concat(id, names::StockKitSuffix));
    PutShapedPart(outfit.bodyKit, id, truck);
    PutShapedPart(outfit.yellowLight, id, truck);
    if (outfit.bullBar) Put(*truck.FindBelow("barBullPoint"), outfit.bullBar);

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
    Object& beam = *truck.FindBelow("lowFrontLensLightHigh");
    beam.SetActive(outfit.lamps > 0.5f);
    beam.Child(0)->Get<Light>()->shareByDay = Light::HeadLampByDay;
    return truck;
}

Object& PutTrailer(Object& stage, std::string_view id, Vec3 position, float yaw) {
    Object& trailer = Put(stage, id, position + Axis::Up * CouplingHeight, yaw);
    const std::string wheel = Concat("TrailerWheels/", FindRow(TrailerRows, id)->wheelValue - 1);
    for (Object* hub : trailer.Find("wheelsPositions")->Children())
        Put(*hub, wheel, {}, hub->LocalPosition().x < 0 ? 180 : 0);
    return trailer;
}

Object& PutTrailerBehind(Object& stage, std::string_view id, Object& truck, float bend) {
    Object& trailer = PutTrailer(stage, id, {});
    trailer.SetPosition(truck.FindBelow("jointTrailer")->Position());
    trailer.SetRotation(truck.Rotation() * Euler(0, bend, 0));
    trailer.Find("legs")->SetLocalPosition({0, 0.4f, 0});
    const float lamps = FindMaterial(truck, names::BodyMaterial)->GetFloat("_Lamps");
    trailer.Find("Body")->Get<MeshRenderer>()->lamps = lamps;
    if (lamps > 0.5f) {
        AddFlares(trailer, "brakeLight", 0xFF3020, 0.5f, lamps);
        AddFlares(trailer, "parentLightHigh", 0xFFA040, 0.14f, lamps);
        trailer.Find("brakeNightLightProjector")->SetActive(true);
    }
    return trailer;
}

}  // namespace content
