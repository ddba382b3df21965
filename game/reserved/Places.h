// What may lie in the world, or direct it:
//
//   props           turn, push, copy or end what they lie on
//   notes           hold what a scene's author has written down; the game doesn't act on them
//   scene loaders   load by themselves wherever they lie, without a word to the scene managers
//   sky             a plain director of it, for scenes without EnvironmentManagerGame
//   shops, starts   icons over shops, and the stations from which an online drive may begin
#pragma once

#include "engine/assets/Template.h"
#include "engine/object/Tween.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/render/Material.h"
#include "engine/render/Sky.h"
#include "engine/render/effects/ParticleSystem.h"
#include "game/world/roadside/Animals.h"
#include "records/Record.h"
#include "records/player/MissionOffers.h"

namespace game {

class BasicTurner final : public Component {
public:
    float speed = 0;  // degrees a physics step, about its own x
    FIELDS(BasicTurner, speed)

private:
    void Physics() override { Owner().SetLocalRotation(Owner().LocalRotation() * AngleAxis(speed, Axis::Right)); }
};

class RigidbodyRotator final : public Component {
public:
    Ref<Body> rb;
    Vec3 velocity{0};  // degrees a second, of which it turns seven tenths
    FIELDS(RigidbodyRotator, rb, velocity)

private:
    void Physics() override;
};

/// Pushes a body forwards without end.
class SpeedBooster final : public Component {
public:
    Ref<Body> carRigidbody;
    FIELDS(SpeedBooster, carRigidbody)

private:
    void Physics() override;
};

/// Keeps a text upright and readable from the player's truck.
class ParkHereRotation final : public Component {
public:
    Ref<Object> parkText;
    FIELDS(ParkHereRotation, parkText)

private:
    void Frame() override;
};

/// Makes its template below itself, except in an online mission.
class InstantiatorAwake final : public Component {
public:
    Handle<Template> prefab;
    FIELDS(InstantiatorAwake, prefab)

private:
    void Created() override;
};

class TimedDestroyer : public Component {
public:
    float time = 0;  // seconds
    FIELDS(TimedDestroyer, time)

private:
    void Created() override;
};

class TimedDestroyerMultiple final : public TimedDestroyer {};

/// Lets the picture of a material creep, again and again.
class LavOffsetAnimation final : public Component {
public:
    Handle<Material> LavMaterial;
    Vec2 OffsetEndValue{0};
    FIELDS(LavOffsetAnimation, LavMaterial, OffsetEndValue)

private:
    void Enabled() override;
    void Disabled() override { tween_lav.Kill(); }

    Tween tween_lav;
};

/// Switches the shadows of all meshes below it.
class MeshShadowEditor final : public Component {
public:
    void EditRenderers() const;

    bool editCastingShadows = false, editReceivingShadows = false;
    bool castShadows = false, receiveShadows = false;
    bool useStart = false;  // before its first frame, and not when it is created
    bool callManually = false;
    FIELDS(MeshShadowEditor, editCastingShadows, editReceivingShadows, castShadows, receiveShadows, useStart,
           callManually)

private:
    void Created() override;
    void Started() override;
};

/// For judging a mesh's size: puts a floor and a box as large as its bounds beside it.
class MakeCubeGenerator final : public Component {
    void Started() override;
};

struct SpeedometerKeeper final : Component {
    Ref<Object> speedArrow, rpmArrow;
    FIELDS(SpeedometerKeeper, speedArrow, rpmArrow)
};

struct ImpossibleKeeper final : Component {
    Ref<Object> finishTransform;
    std::vector<Ref<Object>> starTransforms;
    FIELDS(ImpossibleKeeper, finishTransform, starTransforms)
};

struct InteractiveTrigger final : Component {
    std::string voidEnterName, voidExitName;
    FIELDS(InteractiveTrigger, voidEnterName, voidExitName)
};

struct DistanceDisableObject final : Component {
    float distance = 0;
    Ref<Object> objectToDisable;
    FIELDS(DistanceDisableObject, distance, objectToDisable)
};

struct SkyTest final : Component {
    float Distance = 0;
    Ref<Object> obj;
    FIELDS(SkyTest, Distance, obj)
};

struct ParticleSimulator final : Component {
    std::vector<Ref<ParticleSystem>> ps;
    FIELDS(ParticleSimulator, ps)
};

struct LogoandCorpName final : Component {
    Ref<Object> Logo, corpName;
    std::vector<Handle<Material>> LogoMaterial;
    FIELDS(LogoandCorpName, Logo, corpName, LogoMaterial)
};

struct LogoandCorpSystem final : Component {
    Ref<Object> LogoPrefab, NamePrefab, tempLogoPrefab;
    std::vector<Ref<Object>> logoPosition, NamePosition, tempNamePrefabList;
    FIELDS(LogoandCorpSystem, LogoPrefab, NamePrefab, logoPosition, NamePosition, tempNamePrefabList, tempLogoPrefab)
};

struct Foods {
    int ID = 0;
    Handle<Texture> IMG;
    std::string Name;
    int Price = 0;
    float hungryPower = 0;
    FIELDS(Foods, ID, IMG, Name, Price, hungryPower)
};

struct Tabela {
    std::vector<Ref<Object>> Tabela_List;
    FIELDS(Tabela, Tabela_List)
};

struct RoadTexturePool {
    std::vector<Handle<Texture>> Textures;
    FIELDS(RoadTexturePool, Textures)
};

struct ScriptableMaterialsList {
    std::vector<Handle<Material>> MaterialsPool;
    FIELDS(ScriptableMaterialsList, MaterialsPool)
};

/// A material by its name, and the faulty ones that it should replace.
struct Original_Material {
    std::string Materyal_Ismi;
    Handle<Material> OrjinalMateryal;
    std::vector<Handle<Material>> HataliMaterials;
    FIELDS(Original_Material, Materyal_Ismi, OrjinalMateryal, HataliMaterials)
};

struct ScriptableMaterialFix {
    std::vector<Original_Material> MaterialPool;
    FIELDS(ScriptableMaterialFix, MaterialPool)
};

/// An item's object, with the load that keeps it.
struct AOHReference {
    std::string ItemId;
    Ref<Object> object;
    AnyHandle AsyncOperationHandle;
};

// On the models of trucks

struct PartKeeper final : Component {
    std::string carPartNo;
    Ref<Object> partsParent, roofScoopsParent;
    std::vector<Ref<Object>> wheelPositions, hoods, backBumpers, frontBumpers, sidePanels, wideBodies, windows;
    FIELDS(PartKeeper, carPartNo, partsParent, wheelPositions, hoods, backBumpers, frontBumpers, sidePanels, wideBodies,
           windows, roofScoopsParent)
};

struct PartProperties final : Component {
    std::string partNo;
    int price = 0;
    std::string name;
    Ref<Object> rearTire, frontTire;
    FIELDS(PartProperties, partNo, price, name, rearTire, frontTire)
};

struct MiscPartKeeper final : Component {
    Ref<Object> steeringWheel, speedometerParent;
    FIELDS(MiscPartKeeper, steeringWheel, speedometerParent)
};

struct RimKeeper final : Component {
    std::string rimType;
    std::vector<Ref<Object>> rims;
    FIELDS(RimKeeper, rimType, rims)
};

struct WideBodyProperties final : Component {
    float width = 0;
    FIELDS(WideBodyProperties, width)
};

struct CarCustomization final : Component {};

/// Loads the game's second scene, alone.
class OpenScene final : public Component {
    void Started() override;
};

/// A stop between two scenes, in which the assets of the old one are dropped.
class SceneLoaderManager final : public Component {
public:
    static inline std::string sceneNameToLoad;

private:
    void Started() override;
    void loadScene();
};

/// Loads "MainGarage", alone.
class FirstSceneLoader final : public Component {
    void Started() override;
};

/// On a trigger: whatever enters it has a scene added, and others taken away.
class CityInsideSceneLoader final : public Component {
public:
    std::string SceneName;
    std::vector<std::string> CloseSceneNames;
    FIELDS(CityInsideSceneLoader, SceneName, CloseSceneNames)

private:
    void Created() override;
    void Enabled() override;
    void OnTriggerEnter();
};

class SkyDomeController final : public Component {
public:
    /// A weather without a sky of its own here leaves the last one.
    void CheckCurrentWeather(WeatherCondition weather);

    Ref<Sky> skyMain;
    float multiplier = 6.4f;      // ten times the share of the way that the sky goes in a second
    Shared<MissionData> mission;  // for kinds of drive that have no list of offers
    FIELDS(SkyDomeController, skyMain, multiplier)

    Handle<SkyParameters> currentSky;
    bool isNight = false;
    WeatherCondition currentWeatherCondition = WeatherCondition::None;

private:
    void Enabled() override;
    void Started() override;
    void Frame() override;
    void FollowTheSun(bool night);
};

class GarageShowHideTrigger final : public Component {
public:
    std::vector<Ref<Object>> garage;
    FIELDS(GarageShowHideTrigger, garage)
};

class GarageObjectKeeper final : public Component {
public:
    Ref<Object> carPositionsGarage, carPositionsGarage2, garageOne, garageTwo, garageCameraCenter;
    FIELDS(GarageObjectKeeper, carPositionsGarage, carPositionsGarage2, garageOne, garageTwo, garageCameraCenter)
};

class MainGarageButtonProperties final : public Component {
public:
    std::string buttonName;
    FIELDS(MainGarageButtonProperties, buttonName)
};

/// Runs from one random goal to the next, on a square of the plane y = 0 round the world's origin.
class MoveTarget final : public Component {
public:
    float speed = 55;  // m/s
    Vec3 goal{0};
    float mapHalfSize = 500;
    FIELDS(MoveTarget, speed, goal, mapHalfSize)

private:
    void Started() override { ChooseGoal(); }
    void Frame() override;
    void ChooseGoal();
};

class Movement final : public Component {
public:
    Vec3 movementVector{0};  // m/s in the world
    FIELDS(Movement, movementVector)

private:
    void Frame() override { Owner().SetPosition(Owner().Position() + movementVector * Time::Delta()); }
};

class SpeedCameraKeeper final : public Component {
public:
    float requiredSpeed = 0;  // km/h
    FIELDS(SpeedCameraKeeper, requiredSpeed)
};

class TrafficData final : public Component {};

/// It goes with its cell: all cells share one frame, so one that stayed would lie in the next.
class TrafficDisableCollider final : public Component {};

/// Shows and hides its objects together; they begin hidden.
class HitchHikerShowHideTrigger final : public Component {
public:
    void SetActive(bool shown) const;

    std::vector<Ref<Object>> garage;
    FIELDS(HitchHikerShowHideTrigger, garage)

private:
    void Started() override { SetActive(false); }
};

/// Glides at 1 m/s through whatever is there, and settles where its way ends.
class AnimalCharacterTransform final : public Animal {
public:
    Ref<Object> DoorPoint, ReturnEndPoint;
    FIELDS(AnimalCharacterTransform, DoorPoint, OriginOne, OriginTwo, ReturnEndPoint, moveDone, startMove,
           listOfWaypoints, pathId, sittingPoint, AnimalSpeed, animator, targetLook)

private:
    Ref<Object> Door() const override { return DoorPoint; }
    float Reach() const override { return 1; }
    void StepForward() override;
    Ref<Object> Leave() override;
    Ref<Object> Halt() override { return listOfWaypoints.back(); }
};

/// Puts a shop's icon where it stands.
class ShopIconSpawner final : public Component {
public:
    std::string iconNameToSpawn;
    FIELDS(ShopIconSpawner, iconNameToSpawn)

private:
    void Created() override;
};

class ShopTriggerProperties final : public Component {};

/// The stations that a scene may offer as starts, and the one that the player chose last.
class OnlineStations final : public Component {
public:
    static inline InstanceRef<OnlineStations> Instance;

    NESTED_ENUM(Stations, LasVegas, DeathValley, LosAngeles, Sacramento, MountYosemite, SanFrancisco, Malibu,
                TechValley);

    struct StationDetail {
        int stationID = 0, targetID = 0, passengerCount = 0, price = 0;
        std::vector<Ref<Object>> spawnPoint, targetPoint, shipPaths;
        Stations _spawnStations{}, _targetStations{};
    };

    std::vector<StationDetail> _StationEvent;
    int stationChild = 0;

private:
    void Created() override;
};

/// Sizes its object by how far the main camera sees.
class FogScaler final : public Component {
public:
    float _multiplier = 0.0028f;
    FIELDS(FogScaler, _multiplier)

private:
    void Started() override;
};

}  // namespace game
