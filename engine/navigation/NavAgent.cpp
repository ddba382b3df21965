#include "engine/navigation/NavAgent.h"

#include "engine/navigation/Navigation.h"
#include "engine/physics/Body.h"
#include "engine/physics/WalkingBody.h"

namespace engine {

REGISTER_COMPONENT(NavAgent);

bool NavAgent::GoTo(Vec3 point) {
    Navigation& navigation = Service<Navigation>();
    destination = point;
    path = navigation.FindPath(Owner().Position(), point, areas);
    meshVersion = navigation.Version();
    nextCorner = 0;
    if (!IsUnderWay()) Stop();
    return IsUnderWay();
}

void NavAgent::Stop() {
    nextCorner = path.corners.size();
    velocity = Vec3(0);
}

float NavAgent::RemainingDistance() const {
    float distance = IsUnderWay() ? glm::length(ToNextCorner()) : 0;
    for (size_t i = nextCorner + 1; i < path.corners.size(); ++i)
        distance += glm::distance(path.corners[i - 1], path.corners[i]);
    return distance;
}

void NavAgent::Physics() {
    if (IsUnderWay() && meshVersion != Service<Navigation>().Version()) GoTo(destination);
    if (!IsUnderWay()) return;

    const float cornerRadius = std::max(0.25f, speed * Time::Delta());
    while (nextCorner + 1 < path.corners.size() && glm::length(ToNextCorner()) < cornerRadius) ++nextCorner;
    if (RemainingDistance() <= std::max(arrivalRadius, speed * Time::Delta())) {
        Stop();
        return arrived.Raise();
    }

    const Vec3 direction = Normalise(ToNextCorner());
    Object& object = Owner();
    object.SetRotation(RotateToward(object.Rotation(), LookRotation(direction), turningSpeed * Time::Delta()));
    // It slows down while it still faces elsewhere, so that it never circles a corner.
    velocity = direction * speed * Clamp01(glm::dot(object.Forward(), direction));
    Move();
}

Vec3 NavAgent::ToNextCorner() const { return ProjectOnPlane(path.corners[nextCorner] - Owner().Position(), Axis::Up); }

void NavAgent::Move() {
    const Vec3 step = velocity * Time::Delta();
    if (WalkingBody* walker = Owner().Get<WalkingBody>()) return walker->Move(step);
    if (Body* body = Owner().Get<Body>()) return body->MoveBy(step);
    const float rest = glm::length(ToNextCorner());
    const float climb = (path.corners[nextCorner].y - Owner().Position().y) * Clamp01(glm::length(step) / rest);
    Owner().SetPosition(Owner().Position() + step + Axis::Up * climb);
}

}  // namespace engine
