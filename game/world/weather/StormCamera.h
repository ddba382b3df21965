// Two components beside a camera, with which it draws the cloud that turns above a tornado.
#pragma once

#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/effects/CameraEffects.h"
#include "records/Record.h"

namespace game {

/// Tells all shaders where the camera looks from and where the tornado is.
class GlobalShaderVariables final : public Component {
public:
    Ref<Object> tornadoTrans;
    Ref<Camera> thisCamera;
    FIELDS(GlobalShaderVariables, tornadoTrans)

private:
    void Created() override { thisCamera = Owner().Get<Camera>(); }
    void FrameEnd() override;
};

/// Has its camera spread a material over the picture before anything solid, drawn with so many pixels.
class FullScreenRender final : public Component {
public:
    Handle<Material> material;
    int width = 100, height = 100;
    FIELDS(FullScreenRender, material, width, height)

private:
    void Created() override;
    void Enabled() override { backdrop->SetEnabled(true); }
    void Disabled() override;

    Ref<Backdrop> backdrop;
};

}  // namespace game
