// The miniature world that the map's cameras look down on. MapValues.h has its keys.
//
// It lies on the layer Map, just below y = 0, with north along z. The heights of its sheets differ by hundredths, so
// its camera needs a MapCameraRange.
//
//   MapObjectsForTutorial     "World_Map_001" with "MapReferenceParent" (the roads as seen from near by) and
//                             "minimapBackgroundObjects"; "Roads" (the main ones, for the overview)
//   RegionLockParent          "NorthAmericaLock", "EuropeLock", "MiddleEastLock", each with its two buttons
//   map/<field of the panel>  markers and labels, which lie flat under a rotation of 90 about x. The game sets the
//                             scale of the root; what is drawn hangs below it
//   map/<curve of the panel>  their sizes, and the route line's, by the camera's height
#pragma once

#include "content/minimap/MapValues.h"
#include "content/world/map/WorldMap.h"

namespace content::minimap {

/// A point of a cell, at height 0.
inline Vec3 OnMinimap(world::CellIndex cell, Vec3 point) {
    const Vec3 middle = Vec3(cell.column - 3, 0, 3 - cell.row) * world::CellSize;
    return (middle + Vec3(point.x, 0, point.z)) * Scale + mapper::additionalPosition;
}

}  // namespace content::minimap
