#include "game/cameras/VantCameraType.h"

#include "game/cameras/CameraManager.h"

namespace game {

VantCameraType ActiveCameraType() {
    return CameraManager::Instance ? CameraManager::Instance->ActiveCameraType() : VantCameraType::Free;
}

}  // namespace game
