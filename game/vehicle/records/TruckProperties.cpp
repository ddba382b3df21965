#include "game/vehicle/records/TruckProperties.h"

#include "content/tables/Layers.h"
#include "engine/assets/Template.h"
#include "engine/physics/Joint.h"
#include "engine/render/Camera.h"
#include "game/world/EnvironmentManagerGame.h"

namespace game {

REGISTER_COMPONENT(TruckProperties);
REGISTER_COMPONENT(TruckMidPolyProperties);

namespace {

/// The accessory swings on whatever carries its mount: the sprung cab, or else the truck.
void LetSwing(const Ref<Object>& mount, Vec3 axis) {
    if (!mount) return;
    Body* carrier = mount->Parent()->GetInParents<Body>();
    Body& pendulum = mount->GetOrAdd<Body>();
    pendulum.mass = 0.2f;
    pendulum.centerOfMass = {0, -0.15f, 0};
    pendulum.angularDrag = 100;
    mount->Make<HingeJoint>([&](HingeJoint& hinge) {
        hinge.axis = axis;
        hinge.limits = Vec2(-40, 40);
        hinge.ConnectTo(carrier);
    });
}

void SetUpMirror(const Ref<Object>& mirror) {
    using namespace content::Layer;
    Camera* camera = mirror ? mirror->Get<Camera>() : nullptr;
    if (!camera) return;
    camera->layers =
        MaskOf(Default, TransparentFX, IgnoreRaycast, Water, UI, MTC, Trailer, MTC_HEAD, Way, Traffic_AI, Garage);
    camera->clear = Clear::Sky;
}

}  // namespace

void TruckMidPolyProperties::Started() {
    for (const Ref<Object>& wiper : wipers) wiper->SetLocalEuler({});
}

void TruckProperties::TakeParts(const TruckMidPolyProperties& model) {
    MergeWhereSet(FieldsOf<TruckVisibleParts>(*this), FieldsOf<TruckVisibleParts>(model));
}

void TruckProperties::Started() {
    if (Owner().name.find("_low") == std::string::npos) {
        LetSwing(accWindowPoint, {1, 1, 1});
        LetSwing(accWindshieldPoint, {1, 0, 0});
    }
    SetUpMirror(leftCamera);
    SetUpMirror(rightCamera);
    if (backReference) backReference->SetActive(false);
    AddInteriorLight();
}

void TruckProperties::AddInteriorLight() {
    Object* lamp = InstantiateNow("LightInterior", {.parent = Owner()});
    if (!lamp) return;
    lightInterior = lamp->Get<Light>();
    lamp->SetLocalPose({}, Euler(40, 180, 0));
    lamp->SetActive(false);

    const auto& environment = EnvironmentManagerGame::Instance;
    if (environment && environment->skyMain) todLight = environment->skyMain->SunLight();
}

void TruckProperties::Frame() {
    if (!lightInterior || !todLight) return;
    lightInterior->intensity = todLight->intensity / 2.5f;
    lightInterior->color = todLight->color;
}

}  // namespace game
