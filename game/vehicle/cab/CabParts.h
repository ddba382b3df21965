// Small components that the parts of a cab may carry.
#pragma once

#include "engine/object/Object.h"
#include "game/records/Record.h"

namespace game {

/// On the navigation screen: shows the minimap's picture. It is dark in a free drive, for there is no route.
class InteriorNavTexture final : public Component {
    void Enabled() override;
    void Started() override { ShowMap(); }
    void ShowMap();
};

/// Marks the driver's eye for whoever inspects a model.
class InsideCamGizmos final : public Component {
public:
    Color _color{0, 0, 1, 1};
    FIELDS(InsideCamGizmos, _color)
};

class Wiper final : public Component {};
class InteriorCameraControl final : public Component {};

}  // namespace game
