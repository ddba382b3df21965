// The lines of the miniature world: roads, borders, rivers and ferries.
#pragma once

#include "content/minimap/Sheets.h"
#include "engine/render/ImageData.h"

namespace content::minimap {

/// A picture for the material of roads and borders. The game scales it by 900 over the camera's height, and so the soft
/// margin of each line keeps its width on the screen.
ImageData DrawMargin();

struct CellLines {
    Mesh roads, overview;  // with margins
    Mesh streets;          // and lots; plain
};
CellLines DrawRoads(world::CellIndex index);

/// Between the lands that lie nearest to the places of different countries. With margins.
Mesh DrawBorders();
Mesh DrawShores();
/// Plain.
Mesh DrawWaterways();

}  // namespace content::minimap
