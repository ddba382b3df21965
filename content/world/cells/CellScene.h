// The objects of a cell's scenes. They hold the engine's components only; the game finds what it needs by name and tag.
//
//   Grid_X.Y
//     Landscape, Ground, Asphalt, Gravel, Obstacles
//     Floor       catches what falls out of the world; tag FloorTrigger
//     Edges       "right", "left", "up", "down": one trigger across each road that leaves; tag GridLoad
//     Places      "city Bern", "village Lausanne", "special Mountain": the volume of each place
//     Garages     one point for each city, named after it
//     Areas       triggers "big 1 2", "small 3 7", "tiny 5 14": squares of 7000, 1750 and 875 m by row and column
//     Content     for each area that has objects a group of the same name
//       Barriers/policeDoor   its "inPoliceOffice", off, is the room in the station's porch
//     gridNightObj   its children are off, for the game to show at night
//       Beams           one below each floodlight
//       gridRotateObj   its children are the floodlights' halos, for the game to turn to the camera
//     Parts       "GridPart_X.Y_n": the boxes that load a part scene; tags GridSceneEnter and GridSceneInside
//   Grid_X.Y 1
//     StreetLights
//       StreetLight   the zone below each street lamp; tag Light
//         groundMesh  its patch of light, drawn at night from afar
//         lightFar    a light, off, that takes the patch's place
//         FarZone     where the two change over; tag lightFar
//   GridPart_X.Y_n
//     RoadWorks   with the workers "Digging" and "Talking"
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
