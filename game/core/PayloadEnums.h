// Enumerations that travel in events. The classes they belong to take them in with `using`.
#pragma once

#include "engine/object/Enum.h"

namespace game {

/// The names are the keys of the scenes.
ENUM(VantSceneType, None, Initialize, MenuScene, GameScene, Master);
ENUM(ConnectionStatus, Reachable, NotReachable);
ENUM(VantMiniMapCameraType, None, MiniMapMenu, MiniMapGamePlay, MiniMapOrthographic, MiniMapPerspective);

// LightsController
ENUM(FrontLightStatus, offLight, shortLight, longLight);
ENUM(SignalLightStatus, off, on, left, right);  // on: the hazard lights
ENUM(BrakeLightStatus, offLight, brakeLight, brakeNightLight);
ENUM(ReverseLightStatus, offLight, reverseLight);

// GarageController
ENUM(LevelGarage, Level1, Level2, Level3, Level4, Level5);

// CargoLoadBarrierController
ENUM(DoorType, cargoLoadBarrier, fenceBarrier, tollGate, ironBarrier, policeDoor, roroDoor);

// TrafficLight
ENUM(TrafficLightColor, Red, Green, Yellow);

// ScenePartCollider
ENUM(ScenePartColliderType, Enter, Inside);

// TravelDeliveryPanel
ENUM(Parkmode, skipParking, reverseParking, perpendicularParking);

}  // namespace game
