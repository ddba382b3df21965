// The layers of every scene: number, name, and what each collides with.
#pragma once

#include "engine/physics/Layers.h"

namespace content {

namespace Layer {
enum : int {
    Default = 0,
    TransparentFX = 1,
    IgnoreRaycast = 2,
    Water = 4,
    UI = 5,
    MTC = 6,  // the body of the player's truck
    Way = 7,
    Rim = 8,
    Trailer = 9,
    Traffic_AI = 10,
    Truck_Interiors = 11,
    Overgrowth = 12,  // visible wheels do not rest on it
    FuelBlock = 13,   // hides the menu's fuel gauge
    NavMesh = 14,
    Garage = 15,
    Bot = 16,       // the body of a bot's truck
    MTC_HEAD = 17,  // every cab; the player's is told by the tag "Player"
    Zone = 18,      // triggers; the reversing ray ignores it
    NotTriggerTraffic = 19,
    Silent = 20,  // a contact makes no sound and no sparks
    Map = 21,
    CouplingGuide = 22,  // seen only by the camera that looks down on the hitch
};
}  // namespace Layer

using engine::MaskOf;

/// Seen by cameras or asked for by rays, but never in anybody's way.
inline constexpr engine::LayerMask NothingSolid = 0;

inline constexpr engine::LayerRow LayerTable[] = {
    {Layer::Default, "Default"},
    {Layer::TransparentFX, "TransparentFX", NothingSolid},
    {Layer::IgnoreRaycast, "Ignore Raycast"},
    {Layer::Water, "Water"},
    {Layer::UI, "UI", NothingSolid},
    {Layer::MTC, "MTC"},
    {Layer::Way, "Way"},
    {Layer::Rim, "Rim", NothingSolid},
    {Layer::Trailer, "Trailer"},
    {Layer::Traffic_AI, "Traffic_AI"},
    {Layer::Truck_Interiors, "Truck_Interiors", NothingSolid},
    {Layer::Overgrowth, "Overgrowth"},
    {Layer::FuelBlock, "FuelBlock", NothingSolid},
    {Layer::NavMesh, "NavMesh", NothingSolid},
    {Layer::Garage, "Garage"},
    {Layer::Bot, "Bot"},
    {Layer::MTC_HEAD, "MTC_HEAD"},
    {Layer::Zone, "Zone"},
    {Layer::NotTriggerTraffic, "NotTriggerTraffic", ~MaskOf(Layer::Traffic_AI)},
    {Layer::Silent, "Silent"},
    {Layer::Map, "Map", NothingSolid},
    {Layer::CouplingGuide, "CouplingGuide", NothingSolid},
};

/// Whoever knows the numbers has the table.
inline const bool layerTableIsInUse = (engine::UseLayerTable(LayerTable), true);

}  // namespace content
