// Events: the game camera and the menu camera blends.
#pragma once

#include "game/core/Registry.h"

namespace engine {
class Object;
}  // namespace engine

namespace game::Vant::Events::Camera {

EVENT(GameCameraSpawned, Ref<Object>);
EVENT(CameraCullingMaskChange, bool);  // disable
EVENT(BlendMenuStartFade);
EVENT(BlendMenuFade);

}  // namespace game::Vant::Events::Camera
