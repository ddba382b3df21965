// A space without windows: a camera inside it sees by the room's own light, whatever the sun and the weather do.
#pragma once

#include "engine/object/Object.h"

namespace engine {

class ClosedRoom final : public Component {
public:
    bool Holds(Vec3 point) const;

    Vec3 size{10};  // metres; the object stands in the middle of its floor
    FIELDS(ClosedRoom, size)

private:
    void Enabled() override;
    void Disabled() override;
};

}  // namespace engine
