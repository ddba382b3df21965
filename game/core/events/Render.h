// Events: the offscreen render of the menu trailer.
#pragma once

#include "game/core/Registry.h"

namespace game {
struct TrailerPool;
}  // namespace game

namespace game::Vant::Events::Render {

// Reserved: nobody raises or hears these.
EVENT(MenuRenderTrailerSpawn, Shared<TrailerPool>);

}  // namespace game::Vant::Events::Render
