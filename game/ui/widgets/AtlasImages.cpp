#include "game/ui/widgets/AtlasImages.h"

#include "engine/assets/Assets.h"

namespace game {

REGISTER_COMPONENT(VantUIImage);
REGISTER_COMPONENT(SpriteFromAtlas);

void VantUIImage::Test() {
    LOG_INFO("atlas ", atlas.Key());
    LOG_INFO("sprite ", Picture().Key());
    if (atlas) atlas->ShowIn(*this, Picture().Key());
}

Routine SpriteFromAtlas::Repoint() {
    co_await atlas;
    for (const Ref<Image>& image : imagesList) {
        while (image && image->IsWaiting()) co_await NextFrame();
        if (atlas && image && image->Picture()) atlas->ShowIn(*image, image->Picture().Key());
    }
    Service<Assets>().DropUnused();
}

}  // namespace game
