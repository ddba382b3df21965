#include "engine/object/Object.h"

namespace engine {

void Object::SetLocalPose(Vec3 position, Quat rotation) {
    if (position == localPosition && rotation == localRotation) return;
    localPosition = position;
    if (rotation != localRotation) localRotation = Normalise(rotation);
    PoseChanged(MoveCause::Code);
}

void Object::SetLocalScale(Vec3 scale) {
    if (scale == localScale) return;
    localScale = scale;
    PoseChanged(MoveCause::Code);
}

Quat Object::Rotation() const {
    if (poseIsStale) RenewWorldPose();
    return worldRotation;
}

Vec3 Object::WorldScale() const { return parent ? parent->WorldScale() * localScale : localScale; }

void Object::SetPosition(Vec3 position) { SetLocalPosition(parent ? parent->PointToLocal(position) : position); }

void Object::SetRotation(Quat rotation) {
    SetLocalRotation(parent ? glm::conjugate(parent->Rotation()) * rotation : rotation);
}

void Object::SetPose(Vec3 position, Quat rotation) {
    PlaceInWorld(position, rotation);
    PoseChanged(MoveCause::Code);
}

Vec3 Object::PointToLocal(Vec3 world) const {
    const glm::mat3 axes(WorldMatrix());
    // Subtracting first keeps the precision that an inverse of the whole matrix loses far from the origin.
    return glm::determinant(axes) != 0 ? glm::inverse(axes) * (world - Position()) : Vec3(0);
}

Vec3 Object::PositionWithin(const Object& above) const {
    Vec3 position(0);
    for (const Object* step = this; step != &above; step = step->parent) {
        ASSERT(step, name, " is not below ", above.name);
        position = step->localPosition + step->localRotation * (step->localScale * position);
    }
    return position;
}

void Object::SetSimulatedPose(Vec3 position, Quat rotation) {
    PlaceInWorld(position, rotation);
    PoseChanged(MoveCause::Simulation);
    if (simulatedOnItsOwn) PinWorldPose(position, rotation);
}

void Object::SetSimulatedOnItsOwn(bool value) {
    simulatedOnItsOwn = value;
    if (value) RenewWorldPose();
}

void Object::PlaceInWorld(Vec3 position, Quat rotation) {
    localPosition = parent ? parent->PointToLocal(position) : position;
    localRotation = Normalise(parent ? glm::conjugate(parent->Rotation()) * rotation : rotation);
}

// Keeps the exact pose, so that rounding in the local one cannot add up from step to step.
void Object::PinWorldPose(Vec3 position, Quat rotation) {
    worldMatrix = Compose(position, rotation, WorldScale());
    worldRotation = rotation;
    poseIsStale = false;
}

void Object::PoseChanged(MoveCause cause) {
    poseIsStale = true;
    // Never stale, since it must know where it was when the simulation moves an object above it.
    if (simulatedOnItsOwn) RenewWorldPose();

    for (Object* child : children) {
        if (cause == MoveCause::Simulation && child->simulatedOnItsOwn) {
            child->PlaceInWorld(child->Position(), child->Rotation());
        } else {
            child->PoseChanged(cause);
        }
    }
    if (!hasPoseWatchers) return;
    for (Component* component : components)
        if (component->watchesPose) component->Moved(cause);
}

void Object::RenewWorldPose() const {
    const Mat4 local = Compose(localPosition, localRotation, localScale);
    worldMatrix = parent ? parent->WorldMatrix() * local : local;
    worldRotation = parent ? parent->worldRotation * localRotation : localRotation;
    poseIsStale = false;
}

}  // namespace engine
