// On a cab's navigation screen: shows the minimap's picture. It is dark in a free drive, for there is no route.
#pragma once

#include "engine/object/Object.h"
#include "records/Record.h"

namespace game {

class InteriorNavTexture final : public Component {
    void Enabled() override;
    void Started() override { ShowMap(); }
    void ShowMap();
};

}  // namespace game
