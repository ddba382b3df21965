#include "game/world/RaycastToGround.h"

#include "content/tables/Layers.h"
#include "engine/physics/Physics.h"

namespace game {

namespace Layer = content::Layer;

void RaycastToGround::Started() {
    body = Owner().GetInParents<Body>();
    if (!body) return Destroy(Owner());
    body->SetKinematic(true);
    origin = Owner().Position() + Axis::Up;
}

void RaycastToGround::Frame() {
    constexpr float Reach = 30;
    if (!Raycast(origin, Axis::Down, Reach, ~MaskOf(Layer::MTC, Layer::MTC_HEAD, Layer::UI))) return;
    body->constraints = Constraints::OnlyVertical;
    body->useGravity = true;
    body->SetKinematic(false);
    Destroy(Owner());
}

}  // namespace game
