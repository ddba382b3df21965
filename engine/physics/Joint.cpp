#include "engine/physics/Joint.h"

#include "engine/physics/simulation/Link.h"
#include "engine/physics/simulation/World.h"

namespace engine {

using namespace simulation;

REGISTER_COMPONENT(Joint);
REGISTER_COMPONENT(HingeJoint);

Joint::Joint() : link(std::make_unique<Link>(*this)) {}
Joint::~Joint() = default;

void Joint::Created() { link->ChangePartner(); }

void Joint::Enabled() { Service<World>().links.push_back(link.get()); }

void Joint::Disabled() {
    link->Detach();
    std::erase(Service<World>().links, link.get());
}

void Joint::ConnectTo(Body* partner) {
    connectedBody = partner;
    link->ChangePartner();
}

float Joint::Gap() const { return link->Gap(); }

void HingeJoint::Created() {
    axes = FromToRotation(Axis::Up, Normalise(axis));
    angularY.motion = limits ? JointMotion::Limited : JointMotion::Free;
    angularY.low = limits.value_or(Vec2()).x;
    angularY.high = limits.value_or(Vec2()).y;
    Joint::Created();
}

}  // namespace engine
