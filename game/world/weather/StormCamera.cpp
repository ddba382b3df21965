#include "game/world/weather/StormCamera.h"

#include "engine/render/ShaderGlobals.h"

namespace game {

REGISTER_COMPONENT(GlobalShaderVariables);
REGISTER_COMPONENT(FullScreenRender);

void GlobalShaderVariables::FrameEnd() {
    if (!thisCamera) return;
    ShaderGlobals& globals = Service<ShaderGlobals>();
    globals.Set("_CamPos", Owner().Position());
    globals.Set("_CamRight", Owner().Right());
    globals.Set("_CamUp", Owner().Up());
    globals.Set("_CamForward", Owner().Forward());
    globals.Set("_AspectRatio", thisCamera->Aspect());
    globals.Set("_FieldOfView", 2 * std::tan(Radians(thisCamera->fieldOfView) / 2));
    if (tornadoTrans) globals.Set("_TornadoPos", tornadoTrans->Position());
}

void FullScreenRender::Created() {
    backdrop = Owner().GetOrAdd<Backdrop>();
    backdrop->material = material;
    backdrop->width = width;
    backdrop->height = height;
}

void FullScreenRender::Disabled() {
    if (backdrop) backdrop->SetEnabled(false);
}

}  // namespace game
