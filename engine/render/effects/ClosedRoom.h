// A space without windows: a camera inside it sees by the room's own light, whatever the sun and the weather do.
#pragma once

#include "engine/object/Object.h"
#include "engine/render/Texture.h"

namespace engine {

/// A directional light below its object takes the sun's place, shadows included, and shines nowhere else.
class ClosedRoom final : public Component {
public:
    bool Holds(Vec3 point) const;

    Vec3 size{10};               // metres; the object stands in the middle of its floor
    Handle<Texture> reflection;  // what all polished things in it mirror; none: what they mirror elsewhere
    FIELDS(ClosedRoom, size, reflection)

private:
    void Enabled() override;
    void Disabled() override;
};

}  // namespace engine
