#include "game/map/MapPanel.h"

#include "engine/object/Scene.h"

namespace game {

void MapPanel::TellAll(VantMiniMapCameraType mode) {
    for (MapPanel* panel : FindAll<MapPanel>())
        if (panel->IsLive()) panel->MinimapCameraChanged(mode);
}

}  // namespace game
