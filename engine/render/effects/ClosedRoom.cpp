#include "engine/render/effects/ClosedRoom.h"

#include "engine/render/Rendering.h"

namespace engine {

REGISTER_COMPONENT(ClosedRoom);

bool ClosedRoom::Holds(Vec3 point) const {
    const Vec3 fromMiddle = Owner().PointToLocal(point) - Vec3(0, size.y / 2, 0);
    return glm::all(glm::lessThanEqual(glm::abs(fromMiddle), size / 2.f));
}

void ClosedRoom::Enabled() { Service<Rendering>().Live<ClosedRoom>().push_back(this); }
void ClosedRoom::Disabled() { std::erase(Service<Rendering>().Live<ClosedRoom>(), this); }

}  // namespace engine
