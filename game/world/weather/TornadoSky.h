// The sky over a tornado: its cloud turns above whoever comes near, and takes the light.
#pragma once

#include "engine/render/Material.h"
#include "engine/render/SkyParameters.h"
#include "game/world/weather/StormCamera.h"

namespace game {

/// It belongs outside of what is switched off far from the tornado, so that the sky has time to clear.
class TornadoSky final : public Component {
public:
    Ref<Object> tornado;          // its chase point
    Handle<Material> cloud;       // for the main camera's backdrop
    Handle<SkyParameters> below;  // what the light is like under it
    FIELDS(TornadoSky, tornado, cloud, below)

private:
    void Frame() override;
    void Disabled() override { Show(nullptr, 0); }
    void Show(const Camera* camera, float newShare);

    float share = 0;  // of the sky that is closed
    Ref<GlobalShaderVariables> eye;
    Ref<FullScreenRender> picture;
};

}  // namespace game
