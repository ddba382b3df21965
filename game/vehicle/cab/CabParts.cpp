#include "game/vehicle/cab/CabParts.h"

#include "engine/render/MeshRenderer.h"
#include "game/vehicle/Circumstances.h"

namespace game {

REGISTER_COMPONENT(InteriorNavTexture);
REGISTER_COMPONENT(InsideCamGizmos);
REGISTER_COMPONENT(Wiper);
REGISTER_COMPONENT(InteriorCameraControl);

void InteriorNavTexture::Started() {
    MeshRenderer* screen = Owner().Get<MeshRenderer>();
    if (screen && PlayerDrive().MissionType == MissionType::FreeDrive) screen->SetEnabled(false);
}

}  // namespace game
