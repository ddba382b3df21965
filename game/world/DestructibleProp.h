// A thing at the roadside that is exchanged for its broken form when a trailer runs into it.
#pragma once

#include "engine/assets/Template.h"
#include "game/records/Record.h"

namespace game {

class DestructibleProp final : public Component {
public:
    bool once = false;  // it has been knocked over
    Handle<Template> objectToInstantiate;
    FIELDS(DestructibleProp, objectToInstantiate)
};

}  // namespace game
