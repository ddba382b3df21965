// The named objects that every vehicle's template holds. The game finds them by these names, at any depth, and bake
// refuses a model that lacks one. A name that stands for a list has its members as children.
//
// A truck is three templates, all with their origin on the ground below the front axle:
//   <id>        wheels, collision boxes and anchors; rims are put into the wheels when it is spawned
//   <id>_mid    all that is seen: "Frame" belongs under "chassis" and "Cab" under "TruckHead"
//   <id>_mid_0  its own skirts and spoilers, which a bought body kit replaces
// Body kits and yellow lights are shaped to the truck: they hold one switched-off child for each, named by its id.
// A trailer is one template with its origin at the king pin.
//
// Whatever moves rests at the identity under a parent that points it. Steering wheels and needles turn clockwise about
// their x; windows (by 0.45) and the sun blind (by 0.17) slide along their x; doors swing about their y; a wiper turns
// to the rotation of its twin in "wipersAnimatedPoint". Cameras, seats and lamps look along their z.
#pragma once

#include <string_view>

namespace content::names {

inline constexpr std::string_view VisualSuffix = "_mid";
inline constexpr std::string_view StockKitSuffix = "_mid_0";

// A vehicle's object of this name is the place of the dark patch below it; the template of this name is that patch.
inline constexpr std::string_view GroundShade = "groundShade";

inline constexpr std::string_view BodyMaterial = "TruckBody";
inline constexpr std::string_view FrontRimMaterial = "RimMatPaintableFront";
inline constexpr std::string_view BackRimMaterial = "RimMatPaintableBack";

inline constexpr std::string_view DirtTexture = "fleet/dirt";  // a body material's "_DetailMask"
inline constexpr std::string_view InsectTextures[] = {"fleet/insects-1", "fleet/insects-2", "fleet/insects-3"};

// clang-format off
inline constexpr std::string_view TruckRoot[] = {
    // "Wheels" also holds "ExtraLeft" and "ExtraRight" where there is a third axle.
    "Wheels", "FrontLeft", "FrontRight", "RearLeft", "RearRight",
    "COM", "Colliders", "chassis", "TruckHead", "jointTrailer", "bodyKit", "barBullPoint", "exhaust",
    "enterPoint", "steps", "carFuelTransform", "fuelCap", "frontTransform", "backReference",
    "nameCanvas", "fuelPointForMenu", "onMissionPointForMenu", GroundShade,
    "driverTransform", "hitchhikingTransform",  // at the hips
    "insideCameraTransform", "LeftBackCameraTransform", "RightBackCameraTransform", "leftCamera", "rightCamera",
    "accConsolePoint", "accWindowPoint", "accLeftWindowPoint", "accWindshieldPoint", "accFanPoint", "accEmojiPoint",
    // Places of flares, left and right by turns
    "FrontLights", "BrakeLights", "ReverseLights", "SignalLights", "NightWhiteLights", "NightOrangeLights",
    "frontLensPivotLeft", "frontLensPivotRight", "backLensPivotLeft", "backLensPivotRight",
    // Switched off; the first child holds the light
    "lowFrontLensLightHigh", "highFrontLensLightHigh",
    // Switched off; patches of light on the ground
    "lowFrontLensProjector", "highFrontLensProjector", "brakeLensProjector", "brakeNightLensProjector",
    "leftSignalProjectors", "rightSignalProjectors", "reverseNightLensProjectors",
};

inline constexpr std::string_view TruckVisual[] = {
    "Frame", "Cab", "MainBody", "tempCarLOD", "midPolyHead", "cameraPosition",
    "LDoor", "RDoor", "LDoorHandle", "LWindow", "RWindow", "SunWisor", "leftMirrorGlass", "rightMirrorGlass",
    "highInterior", "lowInterior", "steeringWheel", "highIntSteeringWheel", "lowIntSteeringWheel",
    "speedArrow", "rpmArrow", "insideRGBLight", "neon",
    "brakeIndicator", "dippedBeamIndicator", "engineWarningIndicator", "fuelIndicator", "hazardIndicator",
    "highBeamIndicator", "wiperIndicator", "leftSignalIndicator", "rightSignalIndicator",
    "wipers", "wipersAnimatedPoint", "wiperWater",
    "frontRainWindow", "leftRainWindow", "rightRainWindow", "bugWindow",
};

inline constexpr std::string_view Trailer[] = {
    "Body", "legs", "COM", "Colliders", "ForTrafficCollider", "DropAreaTrigger", "spawnPivot", "connectedArea",
    "wheelsPositions",  // hubs at rest: left, right, front to back
    GroundShade,
    "parentLightHigh", "brakeLight",  // places of flares
    // Switched off; lit lamp glass
    "brakeLights", "reverseLights", "leftSignalLight", "rightSignalLight",
    // Switched off; patches of light on the ground
    "brakeLightProjector", "brakeNightLightProjector", "leftSignalProjector", "rightSignalProjector",
};

// Every hall in which a truck is shown
inline constexpr std::string_view Hall[] = {"Walls", "Ground", "PlanarFloor", "lookAtTarget"};
inline constexpr std::string_view Showroom[] = {
    "showroomTruckSpawnPoint", "showroomCharacterSpawnPointList", "logoParent", "companyLogoImage", "companyNameText",
};
inline constexpr std::string_view Workshop[] = {"SpawnPoint", "companyLogoImage", "companyNameText"};

inline constexpr std::string_view TrafficVehicle[] = {
    "Body", "Wheels", "FrontLeft", "FrontRight", "RearLeft", "RearRight", "COM", "Colliders",
    "FrontLights", "BrakeLights", "SignalLights",
};

inline constexpr std::string_view TrafficKeys[] = {
    "traffic_saloon", "traffic_estate", "traffic_hatchback", "traffic_coupe", "traffic_offroader", "traffic_pickup",
    "traffic_van", "traffic_taxi", "traffic_police", "traffic_bus", "traffic_lorry",
};
// clang-format on

}  // namespace content::names
