#include "stories/Hand.h"

#include "engine/device/Window.h"

namespace stories {

using namespace engine;

void Hand::Feed(InputEvent event) { Service<Input>().Feed(std::move(event)); }

void Hand::Resize(glm::ivec2 pixels) {
    EngineSettings& settings = Engine::Current().settings;
    if (!settings.headless) return Service<Window>().Resize(pixels);
    settings.width = pixels.x;
    settings.height = pixels.y;
}

}  // namespace stories
