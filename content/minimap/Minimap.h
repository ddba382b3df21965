// The miniature world that the map's cameras look down on: its scale and the keys of its templates.
//
// It lies on the layer Map, just below y = 0, with north along z. The heights of its sheets differ by hundredths, so
// a camera high above it needs a near plane of at least a hundredth of its height.
//
//   MapObjectsForTutorial     "World_Map_001" with "MapReferenceParent" (the roads as seen from near by),
//                             "minimapBackgroundObjects" and "otherCities"; "Roads" (the wide ones, for the overview)
//   RegionLockParent          "NorthAmericaLock", "EuropeLock", "MiddleEastLock", each with its two buttons
//   map/<field of the panel>  markers and labels, one unit across; they lie flat under a rotation of 90 about x
//   map/<curve of the panel>  the sizes of markers, labels and the route line by the camera's height
//   map/player-<index>        the material of another player's marker
#pragma once

#include "content/minimap/MapValues.h"
#include "content/world/map/WorldMap.h"

namespace content::minimap {

inline constexpr float Scale = 0.004f;  // units for each metre of the world
inline constexpr int PlayerColors = 9;

inline constexpr const char* WorldKey = "MapObjectsForTutorial";
inline constexpr const char* LocksKey = "RegionLockParent";

/// A point of a cell, at height 0.
inline glm::vec3 OnMinimap(world::CellIndex cell, glm::vec3 point) {
    return (glm::vec3(cell.column, 0, -cell.row) * world::CellSize + glm::vec3(point.x, 0, point.z)) * Scale;
}

}  // namespace content::minimap
