// All that moves or glows in a cab: wipers, windows, blind, seat, mirrors, lamps, rain and dirt, and who sits in it.
//
// The parts are those of the TruckProperties beside it, and are looked up there at each use: they come with the
// visible model, which arrives later and may be exchanged.
#pragma once

#include "engine/object/Tween.h"
#include "engine/render/Light.h"
#include "records/player/Settings.h"

namespace records {
enum class WeatherCondition;
struct WeatherRule;
}  // namespace records

namespace game {

class CharacterPrefab;
class HitchHikingPerson;
class TruckProperties;

class InteriorSystem final : public Component {
public:
    /// The colour that switches the mood light off.
    static constexpr Color NoLight{1, 1, 1, 0};

    /// Gets a newly arrived visible model ready.
    void TakeParts();
    /// A copy of him sits down; who has sat there before does so again.
    void Seat(const CharacterPrefab& driver);
    /// A roof on the way changes nothing.
    bool IsGlassWetIn(const records::WeatherRule& weather) const;

    std::vector<Ref<Object>> backLinePoints;  // they turn with the steering wheel
    Ref<Light> interiorLight;                 // follows the sun
    bool isPlayers = true;                    // any other cab only seats its driver
    FIELDS(InteriorSystem, backLinePoints, interiorLight, isPlayers)

    Ref<TruckProperties> _truckProperties;
    QualityType qualitySettings = QualityType::High;
    Ref<Light> skyMainLight;

    bool started = false;                                     // the wipers
    bool sunvisor = false, rWindow = false, lWindow = false;  // down
    std::vector<Ref<Object>> goList;  // copies of the wipers' rain masks at the far end of the stroke

    Ref<CharacterPrefab> tmpLowDriver;
    Ref<HitchHikingPerson> tmpHitchPrefab;

private:
    void Created() override;
    void Enabled() override;
    void Started() override;
    void Frame() override;
    void Physics() override;

    void UpdateDisplaySettings();
    void ChangedCamera();
    void HideMirrors() const;
    void lMirrorRotate(Vec2 way);
    void rMirrorRotate(Vec2 way);
    void seatPosition(Vec2 way);
    void SunVisor();
    void RWindow();
    void LWindow();
    void RGBLight(Color color);
    void CheckLights();

    void StartEngine();
    void ShowWarningLamps() const;

    // Windscreen.cpp
    void WiperStartStop();
    void WiperWaterStartStop(bool sprays);
    Routine Wipe();
    Tween Stroke(float to, float seconds);
    void PlaceWipers(float strokes);
    void CopyWiperMasks();
    void ParkWipers();
    void WeatherChanged(WeatherCondition weather);
    std::array<Ref<Object>, 3> RainyPanes() const;
    void WetPanes() const;
    Routine CheckDirt();
    void ShowDirt(float dirt) const;

    // Occupants.cpp
    void TruckEnter();
    void TruckExit();
    void HitchhikingEnter(int id);
    void HitchhikingExit();

    RoutineHandle dirtCheckRoutine, wiperLoop;
    TimerHandle lampTest;    // meanwhile all of them glow
    float wiperStrokes = 0;  // since they were switched on: at even numbers they lie down
};

}  // namespace game
