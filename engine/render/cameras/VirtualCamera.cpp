#include "engine/render/cameras/VirtualCamera.h"

#include "engine/render/cameras/CameraBlender.h"
#include "engine/render/cameras/CameraCrew.h"
#include "engine/render/cameras/ShotList.h"

namespace engine {

REGISTER_COMPONENT(VirtualCamera);
REGISTER_COMPONENT(FollowCamera);

VirtualCamera* VirtualCamera::Live() {
    VirtualCamera* live = nullptr;
    for (VirtualCamera* camera : Service<CameraCrew>().cameras) {
        const Object* parent = camera->Owner().Parent();
        const bool belongsToAList = parent && parent->Get<ShotList>();
        if (!belongsToAList && (!live || camera->priority >= live->priority)) live = camera;
    }
    return live;
}

void VirtualCamera::TargetJumped(Vec3 offset) {
    const CameraCrew& crew = Service<CameraCrew>();
    for (VirtualCamera* camera : crew.cameras) camera->Jumped(offset);
    for (CameraBlender* blender : crew.blenders) blender->cutter.Jumped(offset);
}

void VirtualCamera::Enabled() { Service<CameraCrew>().cameras.push_back(this); }
void VirtualCamera::Disabled() { std::erase(Service<CameraCrew>().cameras, this); }

Shot VirtualCamera::Take() {
    if (lastFrame != Time::FrameCount()) {
        if (lastFrame < 0) {
            position = Owner().Position();
            rotation = Owner().Rotation();
        }
        const std::optional<Vec3> place = Place();
        if (place) position = glm::mix(position, *place, CatchUp(damping));

        const std::optional<Vec3> aim = Aim();
        if (aim && *aim != position) {
            rotation = Slerp(rotation, LookRotation(*aim - position), CatchUp(lookDamping));
            hasAimed = true;
        } else if (place && (aim || !hasAimed)) {
            rotation = Slerp(rotation, RotationWithoutAim(), CatchUp(lookDamping));
        }
        const Vec3 wanted = position + rotation * offset;
        if (makeWay) aside = makeWay(wanted) - wanted;
        lastFrame = Time::FrameCount();
    }
    return {position + rotation * offset + aside, rotation, lens};
}

std::optional<Vec3> VirtualCamera::Aim() const {
    return lookAt ? std::optional(lookAt->Position() + lookAt->Rotation() * lookOffset) : std::nullopt;
}

Quat VirtualCamera::AxesOf(const Object& target, Binding binding) {
    switch (binding) {
        case Binding::Target: return target.Rotation();
        case Binding::Heading: return LookRotation(ProjectOnPlane(target.Forward(), Axis::Up));
        case Binding::World: return {1, 0, 0, 0};
    }
}

float VirtualCamera::CatchUp(float seconds) const {
    constexpr float LeftOver = 0.01f;
    return seconds <= 0 || StartsAfresh() ? 1 : 1 - std::pow(LeftOver, Time::Delta() / seconds);
}

std::optional<Vec3> FollowCamera::Place() {
    return follow ? std::optional(follow->Position() + AxesOf(*follow, binding) * followOffset) : std::nullopt;
}

Quat FollowCamera::RotationWithoutAim() const { return follow ? AxesOf(*follow, binding) : Owner().Rotation(); }

}  // namespace engine
