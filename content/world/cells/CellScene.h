// The objects of a cell's scenes, with the game's components (game/world/cells) and all their fields.
//
//   Grid_X.Y        GridSpawnPoints
//     Landscape, Ground, Asphalt, Gravel, Obstacles
//     Floor         catches what falls out of the world; tag FloorTrigger
//     Edges         "right", "left", "up", "down": a GridLoadCollider across each road that leaves; tag GridLoad
//     Places        "city Bern", "village Lausanne", "special Mountain": the CityCollider of each place
//     Garages       one point for each city, named after it
//     Areas         "big 1 2", "small 3 7", "x-small 3 7 1": the volumes of the tree (AreaTree.h), by row and column
//     Content       what the areas switch: traffic lights, level crossings, barriers, ships, animal pens
//     Night         Beams and Halos of the floodlights
//     Parts         the ScenePartColliders; tags GridSceneEnter and GridSceneInside
//   Grid_X.Y 1
//     StreetLights  a SpotLights zone below each lamp (templates/Lights.cpp)
//   GridPart_X.Y_n  GridPartSpawnPoints
//     RoadWorks     with the workers "Digging" and "Talking"
#pragma once

#include "content/world/plan/Cell.h"
#include "engine/assets/Template.h"

namespace content::world {

/// Keys of what the scene of cell "2.4" uses: "Grid_2.4/landscape".
std::string PartKey(CellIndex cell, std::string_view part);

engine::TemplateObject DescribeCellScene(const Cell& cell);
engine::TemplateObject DescribeDetailScene(const Cell& cell);
/// Named by their keys. Only the frozen north has any.
std::vector<engine::TemplateObject> DescribePartScenes(const Cell& cell);

}  // namespace content::world
