#include "game/world/weather/TornadoSky.h"

#include "engine/render/Rendering.h"
#include "engine/render/Sky.h"

namespace game {

REGISTER_COMPONENT(TornadoSky);

void TornadoSky::Frame() {
    constexpr float Below = 1800, Clear = 4500, ChangeSeconds = 8;  // Below and Clear are metres from the tornado
    const Camera* camera = Camera::Main();
    float wanted = 0;
    if (camera && tornado && tornado->IsActiveInHierarchy())
        wanted = InverseLerp(Clear, Below, glm::distance(camera->Owner().Position(), tornado->Position()));
    Show(camera, MoveToward(share, wanted, Time::Delta() / ChangeSeconds));
}

void TornadoSky::Show(const Camera* camera, float newShare) {
    share = newShare;
    Object* owner = camera && share > 0 ? &camera->Owner() : nullptr;
    if (eye && &eye->Owner() != owner) {
        Destroy(eye);
        Destroy(picture);
    }
    if (owner && !eye) {
        eye = owner->Make<GlobalShaderVariables>([this](auto& variables) { variables.tornadoTrans = tornado; });
        picture = owner->Make<FullScreenRender>([this](FullScreenRender& screen) {
            screen.material = cloud;
            screen.width = 480;
            screen.height = 270;
        });
    }
    if (cloud) cloud->SetColor("_TintColor", Color{1, 1, 1, share});
    for (Sky* sky : Service<Rendering>().Live<Sky>()) sky->storm = {below, share};
}

}  // namespace game
