// The keys of the miniature world, and the values with which the map's panels lay their things over it.
//
// Each value has the name of the field that takes it. They suit the templates (Markers.cpp), the curves (Zoom.cpp) and
// a camera whose field of view is 50 degrees; game/map/MapLayout.h holds the formulas.
#pragma once

#include "engine/object/Maths.h"

namespace content::minimap {

using engine::Color;
using engine::Vec3;

inline constexpr const char* WorldKey = "MapObjectsForTutorial";
inline constexpr const char* LocksKey = "RegionLockParent";
/// One child for each far city, in the order of OtherCities and named as it is shown.
inline constexpr const char* OtherCitiesKey = "map/otherCities";
inline constexpr const char* RoadMaterialKey = "map/roads";
inline constexpr const char* RouteLineKey = "map/routeLine";
inline constexpr int PlayerColors = 9;  // the materials "map/player-<index>"

inline constexpr float Scale = 0.004f;             // units for each metre of the world
inline constexpr Vec3 HalfOfTheLand{214, 0, 130};  // round the origin, without the edge in which it fades
inline constexpr Color SeaColor = Color::Hex(0x0C1A1F);

/// Of LineRendererPositionChanger. The line arrives at a quarter of the world's size, with cell 3.3 at its origin.
namespace mapper {
inline constexpr float multiplierForWorldCamera = Scale;
inline constexpr float multiplier = Scale / 0.25f;
inline constexpr Vec3 additionalPosition{-84, 0, 0};  // puts the middle of the world at the origin
inline constexpr float width = 0.7f;
}  // namespace mapper

/// Of MapPanel.
namespace panel {
inline constexpr float incrementMapForward = -358, incrementMapRight = 1440;
/// Takes these two back and moves cell 3.3 to the origin, so that icons and cameras agree with the line.
inline constexpr Vec3 additionalPositionObjects{(-incrementMapForward - 42000) * Scale, 0,
                                                (42000 - incrementMapRight) * Scale};
inline constexpr Vec3 zOffset{0, 0, -200 * Scale};  // a label's dot stands on its place
inline constexpr float minimapCameraPosY = 2.3f, minimapCameraPosYInYards = 0.8f;

inline constexpr float zoomMultiplier = 0.004f;
inline constexpr float zoomMultiplierCityName = 1, zoomMultiplierVillageName = 1;
// The zoom overwrites these within a frame. They equal what it gives at the minimap's height, so that nothing jumps.
inline constexpr float zoomMultiplierMinimap = 0.01f;
inline constexpr float zoomMultiplierCityNameMinimap = 0.26f, zoomMultiplierVillageNameMinimap = 0.22f;
inline constexpr float zoomMultiplierCityNamezoomMultiplierMinimap = 20 * zoomMultiplierCityNameMinimap;

inline constexpr Color mission_LinerendererRoad = Color::Hex(0xFFB22E);
}  // namespace panel

/// Of MinimapCamera, whose layerMask is the layer Map: the height of its view over its own height.
inline constexpr float rayMultiplier = 0.9326f;

}  // namespace content::minimap
