#include "game/vehicle/trailer/ConnectingCamera.h"

#include "engine/assets/Template.h"

namespace game {

Event<bool> ConnectingCamera::showing{"ConnectingCamera.showing"};

void ConnectingCamera::Show(const Object& truck) {
    Camera* main = Camera::Main();
    Object* object = main ? InstantiateNow("ConnectingCameraPosition", {truck.Position(), truck.Rotation()}) : nullptr;
    if (!object) return;
    const Object* child = main->Owner().Child(0);
    object->Make<ConnectingCamera>([&](ConnectingCamera& shot) {
        for (Camera* camera : {main, child ? child->Get<Camera>() : nullptr})
            if (camera && camera->IsEnabled()) shot.switchedOff.push_back(camera);
    });
}

void ConnectingCamera::Enabled() {
    for (const Ref<Camera>& camera : switchedOff) camera->SetEnabled(false);
    showing.Raise(true);
    After(3, [this] { Destroy(Owner()); });
}

/// Also when its scene goes early: the picture must come back.
void ConnectingCamera::Disabled() {
    for (const Ref<Camera>& camera : switchedOff)
        if (camera) camera->SetEnabled(true);
    showing.Raise(false);
}

}  // namespace game
