// Small components for objects in the world. New code takes FaceCamera, WorldMarker and a screen's own fields.
#pragma once

#include "engine/object/Object.h"

namespace game {

using namespace engine;

/// Turns a label in the world so that it shows its front to the main camera.
class UICameraFollow : public Component {
    void Frame() override;
};

/// Keeps an object switched on only while the main camera is nearer than `distance`; always in the first scene.
class DisableEnableObject : public Component {
public:
    float distance = 100;
    Ref<Object> objectToDisable;
    FIELDS(DisableEnableObject, distance, objectToDisable)

private:
    void Frame() override;
};

/// For shapes that only mark a place.
class DisableMeshRendererInChildren : public Component {
    void Created() override;
};

/// Names the large parts of the driving screen for those who switch between them.
class UIRootPartKeeper : public Component {
public:
    Ref<Object> gamePlayParent, pauseParent, shopEnterParent;
    Ref<Object> controllerArrows, controllerSteering, controllerAccelerometer;
    FIELDS(UIRootPartKeeper, gamePlayParent, pauseParent, shopEnterParent, controllerArrows, controllerSteering,
           controllerAccelerometer)
};

}  // namespace game
