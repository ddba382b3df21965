#include "game/vehicle/input/CarReverseController.h"

#include "content/tables/Layers.h"
#include "engine/physics/Physics.h"
#include "game/vehicle/physics/MTC_CarControllerV3.h"

namespace game {

REGISTER_COMPONENT(CarReverseController);

void CarReverseController::Started() {
    truck = Owner().GetInParents<MTC_CarControllerV3>();
    Origin->SetPosition(Origin->Position() + Origin->Forward() * 1.5f);
}

void CarReverseController::Physics() {
    if (const auto hit = Raycast(Origin->Position(), -Origin->Forward())) {
        const bool isIgnored = MaskOf(hit->HitObject().Layer()) & MaskOf(content::Layer::Trailer, content::Layer::Zone);
        distance = hit->distance < float(maxDistance) && !isIgnored ? hit->distance : 1;
    }
    if (!truck || !truck->SteeringWheel) return;
    for (const Ref<Object>& point : backLinePoints)
        point->SetLocalEuler({0, truck->SteeringWheel->LocalRotation().x * 20, 0});
}

}  // namespace game
