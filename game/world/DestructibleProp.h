// A thing at the roadside that is exchanged for its broken form when a truck or trailer runs into it.
#pragma once

#include "engine/assets/Template.h"
#include "records/Record.h"

namespace game {

class DestructibleProp final : public Component {
public:
    /// Destroys its object.
    void KnockOver() {
        if (std::exchange(once, true)) return;
        if (objectToInstantiate)
            objectToInstantiate->Make({Owner().Position(), Owner().Rotation(), Owner().Parent()})
                .SetLocalScale(Owner().LocalScale());
        Destroy(Owner());
    }

    bool once = false;  // it has been knocked over
    Handle<Template> objectToInstantiate;
    FIELDS(DestructibleProp, objectToInstantiate)
};

}  // namespace game
