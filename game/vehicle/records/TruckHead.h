// The cab, which hangs on its own joint.
#pragma once

#include "engine/physics/Joint.h"
#include "game/cameras/VantCameraType.h"
#include "game/vehicle/records/Pools.h"

namespace game {

class TruckHead final : public Component {
public:
    /// Chooses the shader of the truck's paint by quality, scene and view.
    void SetShader(const TruckPool& truck, VantCameraType view) const;
    /// Reserved: not used yet.
    static void SetShaderShowRoom(const TruckPool& truck, VantCameraType view);

    Ref<Joint> CJ;
    bool lowPolyHead = false;  // it belongs to the model with few details
    FIELDS(TruckHead, lowPolyHead)

private:
    void Created() override { CJ = Owner().Get<Joint>(); }
    void Enabled() override;
    void Started() override;
    void ChangedCamera();
};

}  // namespace game
