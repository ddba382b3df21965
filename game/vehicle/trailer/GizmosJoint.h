// Marks the place at which a trailer is jointed to its truck.
#pragma once

#include "engine/object/Object.h"
#include "records/Record.h"

namespace game {

class GizmosJoint final : public Component {
public:
    float size = 0.2f;  // m
    Color m_color = Color::Hex(0xFFB22E);
    Vec3 localPos{0};
    FIELDS(GizmosJoint, size, m_color, localPos)

private:
    void Enabled() override;
};

}  // namespace game
