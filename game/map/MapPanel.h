// A screen that shows the map.
#pragma once

#include "engine/object/Object.h"
#include "game/core/PayloadEnums.h"
#include "game/records/Record.h"

namespace game {

class MapPanel : public Component {
public:
    /// Those that are enabled.
    static void TellAll(VantMiniMapCameraType mode);

    virtual void MinimapCameraChanged(VantMiniMapCameraType mode) = 0;
};

}  // namespace game
