// The sky and the weather over menu and drive: which weather there is, whether it is night, and what keeps it off.
//
// What can be seen of it lies in game/world/weather:
//
//   WeatherEffects      blends from one weather's spell to the next
//   Spell               what falls, the bank of fog, the sun's flares and the weather's sound
//   RoadCover           water, snow and dust on the ground
//   SceneFog            the distance fog by the hour, and the barriers that shine at night
//   Spray               what the rig's wheels throw up
//   Lightning           strikes in heavy rain, and thunders
//   Tornado             a storm that a scene may place
#pragma once

#include "engine/render/Sky.h"
#include "engine/render/Texture.h"
#include "game/core/PayloadEnums.h"
#include "records/catalogue/Places.h"
#include "records/rules/WeatherCondition.h"

namespace records {
struct WeatherRule;
}

namespace game {

class GarageController;
class RoadCover;
class SceneFog;
class WeatherEffects;
struct TrailerPool;
struct TruckPool;

/// A scene that directs its own sky sets `skyMain` instead of calling TakeCharge; then this only answers questions.
class EnvironmentManagerGame final : public Component {
public:
    static inline InstanceRef<EnvironmentManagerGame> Instance;

    /// Makes the sky and begins to follow the game's scenes.
    void TakeCharge();

    /// The whole change, as it comes by itself every few minutes.
    void ChangeWeather(WeatherCondition weather);
    /// Until the next scene none comes by itself.
    void HoldWeather() { reroll.Stop(); }
    /// Aims the sky at it and announces it.
    void CheckCurrentWeather(WeatherCondition weather);
    /// Builds its effects; the ground follows within `duration` seconds.
    void SetEnvironmentMaterials(WeatherCondition weather, float duration);
    void DestroyAllPrefabs();
    void SetRainWindow(bool on) const;
    /// A jump of the sky's clock, after which everybody hears whether it is day or night.
    void SetHour(float hour);

    static void EnableFog();
    static void DisableFog();
    void EnterShowroom();
    /// Nothing falls under a bridge or a canopy.
    void SetUnderRoof(bool value);
    bool IsSheltered() const;
    bool IsRaining() const;
    /// How much of it lies on glass, 0..1, roof or not. It dries as the sky clears.
    float WetnessOfGlass() const;
    /// What a drive feels of the present weather; without a sky that of None.
    static const WeatherRule& WeatherNow();
    /// It is night, or the air is thick.
    static bool NeedsLamps();
    void HearWeatherFromCab(bool inside) const;

    Ref<Sky> skyMain;
    FIELDS(EnvironmentManagerGame, skyMain)
    WeatherCondition currentWeatherCondition = WeatherCondition::None;
    bool isNight = false;  // as last announced
    bool showroomActivated = false;
    Handle<Texture> reflectionShowroom;

    Ref<Object> truckTriggerTransform;  // tells the traffic where the truck is, or wants to be
    bool onceBLink = false;             // the head lamps have just been flashed

    // The truck's sensor moves these to the street lights that it passes.
    Ref<Object> spotSingleLight, spotDoubleLight, spotDoubleSecLight;

    // For the cab
    std::string bugWindow1, bugWindow2, bugWindow3;  // keys of textures with ever more insects
    Curve wiperAnimationCurve{{{0, 0, true}, {1, 1, true}}};
    std::vector<std::string> hitchHikingSittingPersons,
        hitchHikingStandingPersons;  // keys of templates; the first is person 1

private:
    void Created() override;
    void Enabled() override;
    void FrameEnd() override;

    void ListenToWorld();
    void ListenToTrucks();
    void ListenToShelters();
    void SceneLoadCompleted(VantSceneType scene);
    void StartWeather();
    void StartClock();
    Routine RollWeathers();
    void PassCity(CityType city);
    Routine AnnounceDayOrNight();
    void FollowTheSun(bool night);
    void BlendSky();

    void GameTruckSpawned(const Shared<TruckPool>& truck);
    void GameTrailerSpawned(const Shared<TrailerPool>& trailer);
    void Blink();
    void MoveTrafficTrigger() const;

    /// Until it is no longer so, or LeaveShelter comes first.
    void TakeShelter(std::string_view name, std::function<bool()> isStillSo = [] { return true; });
    void LeaveShelter(std::string_view name);
    bool IsIn(std::string_view shelter) const { return shelters.contains(shelter); }
    void DropPastShelters();
    void ShelterChanged();
    void LeaveGarage();
    void ShowroomEntered(bool entered);
    void MirrorInPaint(const Handle<Texture>& reflection) const;
    const Handle<Texture>& CityReflection() const { return isNight ? reflectionCityNight : reflectionCityDay; }

    Ref<WeatherEffects> effects;
    Ref<RoadCover> roadCover;
    Ref<SceneFog> sceneFog;
    Ref<Object> lf;  // the sky's own faint flare

    Handle<SkyParameters> currentSky;
    float multiplier = 0;                  // the share of the way to it that the sky goes in a second
    float fogTime = 0;                     // seconds in which fog and snow come and go
    CityType passedCity = CityType::None;  // whose climate it is, whoever's truck is driven
    RoutineHandle reroll, announcement;
    TimerHandle blinkEnd;

    Ref<GarageController> currentGarage;
    std::map<std::string, std::function<bool()>, std::less<>> shelters;  // what keeps the weather off, while it is so
    Handle<Texture> reflectionCubemapDay, reflectionCubemapNight, reflectionCityDay, reflectionCityNight;
    Handle<Texture> reflectionGarage;
};

}  // namespace game
