#include "engine/render/cameras/ShotList.h"

namespace engine {

REGISTER_COMPONENT(ShotList);

void ShotList::Enabled() {
    VirtualCamera::Enabled();
    cutter.Forget();
    index = 0;
    held = 0;
}

Shot ShotList::Take() {
    const int count = int(shots.size());
    if (index < count && held >= shots[index].hold - 1e-4f && (loop || index + 1 < count)) {
        index = (index + 1) % count;
        held = 0;
    }
    held += Time::Delta();

    VirtualCamera* child = LiveChild();
    if (!child) return VirtualCamera::Take();
    if (!child->follow) child->follow = follow;
    if (!child->lookAt) child->lookAt = lookAt;
    return cutter.Show(*child, shots[index].blend);
}

VirtualCamera* ShotList::LiveChild() { return index < int(shots.size()) ? shots[index].camera.Get() : nullptr; }

}  // namespace engine
