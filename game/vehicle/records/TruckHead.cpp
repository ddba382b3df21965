#include "game/vehicle/records/TruckHead.h"

#include "engine/render/MeshRenderer.h"

namespace game {

REGISTER_COMPONENT(TruckHead);

void TruckHead::Started() {
    if (CJ) CJ->angularX.motion = CJ->angularZ.motion = JointMotion::Locked;
    if (Collider* collider = Owner().Get<Collider>()) collider->SetEnabled(false);
    for (const Object* child : Owner().Children()) {
        child->ForEachInChildren<MeshRenderer>([](MeshRenderer& renderer) {
            if (renderer.shadows != ShadowCasting::Off) renderer.shadows = ShadowCasting::TwoSided;
            renderer.receivesShadows = true;
        });
    }
}

}  // namespace game
