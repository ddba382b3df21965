// Events: the drive in progress and the world around it.
#pragma once

#include "engine/assets/Handle.h"
#include "game/core/PayloadEnums.h"
#include "game/core/Registry.h"

namespace engine {
class Object;
class RenderTexture;
}  // namespace engine

namespace records {
enum class CityType;
enum class TrailerDeliveryType;
enum class VillageType;
enum class WeatherCondition;
struct ViolationCount;
}  // namespace records

namespace game {
class FuelStation;
class GarageController;
class GridSpawnPoints;
struct GarageReference;
}  // namespace game

namespace game::Vant::Events::GamePlay {

// Saving, and where the truck is
EVENT(AutoSaveGame);
EVENT(FuelCheck, float);                                                // metres since the last check
EVENT(ViolationCheck, Shared<ViolationCount>, Shared<ViolationCount>);  // the counts already reported, the counts now
EVENT(WashCheck, float);                                                // dirt
EVENT(CurrentCityChanged, CityType);
EVENT(MissionCompleted, TrailerDeliveryType);
EVENT(EnteredBigTriggerArea, bool, std::string, int);     // entered, name, photonViewID
EVENT(EnteredSmallTriggerArea, bool, Ref<Object>, int);   // entered, -, photonViewID
EVENT(EnteredXSmallTriggerArea, bool, Ref<Object>, int);  // entered, -, photonViewID

// The trailer
EVENT(ShowGameplayTrailer);
EVENT(ShowGameplayEnvironment);
EVENT(ShowGameplayMultiplayerTruckCharacter);
EVENT(ShowGameplayOtherMultiplayerTrailer);
EVENT(TrailerConnected);
EVENT(TrailerBraked);
EVENT(TrailerDistancePlayer, bool);  // near

// Roadside stops
EVENT(HitchhikingEnter, int);  // id
EVENT(HitchhikingExit, int);   // charID
EVENT(FuelArea, Ref<FuelStation>);
EVENT(RefuelArea);
EVENT(FuelBreakHand);
EVENT(FuelLoad);
EVENT(FuelLoadBreak);
EVENT(FuelInfoClose);
EVENT(EnteredMarket);
EVENT(EnteredRest);
EVENT(ExitedRest);
EVENT(StartedRest);
EVENT(EnteredToilet);
EVENT(ExitedToilet);
EVENT(StartedToilet);
EVENT(EnteredWashArea);
EVENT(ReachedDoor);  // by truck, of what one visits on foot

// Doors, gates and level crossings
EVENT(garageDoorOC, Ref<Object>, LevelGarage, bool);
EVENT(garageDoorFastOC, Ref<Object>, LevelGarage, bool);
EVENT(cargoLoadDoorOC, Ref<Object>, bool, DoorType);  // door, left, doorType
EVENT(trainSystemRun, Ref<Object>, bool);             // -, open
EVENT(trafficLightColor, TrafficLightColor);
EVENT(PoliceDoorOpenClose, Ref<Object>, bool);  // openedTransform, open
EVENT(PoliceDeparmentInfo);
EVENT(OpenAllGarageDoors);
EVENT(garageDoorOCForFloorReset, Ref<Object>, LevelGarage, bool);  // door, curLvlGarage, left

// Getting in and out, tows and travel
EVENT(EnteredTruck);
EVENT(ExitedTruck);
EVENT(RigSetDown);     // the player's, by anything but its wheels
EVENT(OnTowFinished);  // and every other journey on which the rig is set down
EVENT(FastTravelEntered);
EVENT(FastTravelExit);
EVENT(JobTravelEntered);
EVENT(RoroShipEnter, CityType);
EVENT(RoroShipEnterInside, CityType);
EVENT(RoroShipExit, Vec3, Quat, CityType);
EVENT(RoroShipStartRoute, CityType);
EVENT(RoroShipClosePanel);
EVENT(RoroSetExitCamera);
EVENT(FloorTriggerReset);
EVENT(EnteredCity, CityType, VillageType);
EVENT(ExitCity, CityType, VillageType);

// The world
EVENT(TrafficPenalty);
EVENT(Washed);
EVENT(UpdateNumberOfVehicle, int);  // numberOfVehicle
EVENT(LightningBolts);
EVENT(GetFrictions, int);
EVENT(WeatherChanged, WeatherCondition);
EVENT(GarageEntered, bool, Ref<GarageController>);          // entered, -
EVENT(GarageEnteredTwoLight, bool, Ref<GarageController>);  // entered, -
EVENT(MinimapCameraChanged, VantMiniMapCameraType);

// Bots of online rooms
EVENT(EnteredTruckAI, std::string);  // playfabID
EVENT(TrailerConnectedAI, int);      // tmpAIIndex
EVENT(TrailerBrakedAI, int);
EVENT(TrailerDistancePlayerAI, int, bool);

// The route and offences
EVENT(LineRendererPath, Vec3);                 // pathPosition
EVENT(LineRendererPathCompleted, Vec3, Vec3);  // start, end
EVENT(RedLightViolation);
EVENT(AccidentViolation);
EVENT(HighSpeedViolation);
EVENT(SleeplessViolation);
EVENT(HungerViolation);
EVENT(ToiletViolation);
EVENT(RedLightViolationTr, Ref<Object>);
EVENT(RedLightViolationPhoto, Handle<RenderTexture>);
EVENT(CheckPoliceCarViolation, Ref<Object>);
EVENT(PoliceCarViolation, Ref<Object>);

// Needs, fuel, cells and garages
EVENT(RefreshGridGarage, Ref<GridSpawnPoints>);
EVENT(OnSameGridLoad);
EVENT(TravelDeliverySelection);
EVENT(HungerWarning, int);
EVENT(SleepWarning, int);
EVENT(ToiletWarning, int);
EVENT(OnUpdateFuel);
EVENT(FuelWarning);
EVENT(OnFuelNormalValue);
EVENT(HungerFail);
EVENT(SleepFail);
EVENT(ToiletFail);
EVENT(FuelFail);
EVENT(RandomHichHiker, int);
EVENT(TransferTruckTrailerDropPoint);
EVENT(GarageSpawned, Shared<GarageReference>);
EVENT(GarageSpawnCompleted);
EVENT(CalculateRemainingKm);
EVENT(OnTruckStateRunning);
EVENT(OnTruckStateOverthrown);
EVENT(OnStopTruckEngine);

}  // namespace game::Vant::Events::GamePlay
