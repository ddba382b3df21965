#include "stories/Hand.h"

namespace stories {

void Hand::Feed(engine::InputEvent event) { engine::Service<engine::Input>().Feed(std::move(event)); }

}  // namespace stories
