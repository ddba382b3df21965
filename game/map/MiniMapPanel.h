// The minimap of the driving screen, with the distance left, fuel, engine temperature, weather and speed limit.
#pragma once

#include "engine/ui/widgets/Bar.h"
#include "game/ui/VantPanel.h"
#include "game/vehicle/records/Pools.h"
#include "records/rules/WeatherCondition.h"

namespace game {

class MiniMapPanel final : public VantPanel {
public:
    /// In km/h, for a stretch with a sign of its own; 0 at its end.
    static Event<int> limitPosted;

    int distance = 0;  // metres; the last that was not 0

private:
    void Enabled() override;
    void Frame() override;

    void GameTruckSpawned();
    void CalculateRemainingKm();
    void ShowDistance();
    void ShowLimit();
    void OnFuel();
    void SetMiniMapTemperature(bool on);
    void WeatherChanged(WeatherCondition condition);
    void SetNight(bool night);

    Ref<Bar> fuelImage, temperatureImage;
    Ref<Object> fuelImageFull, fuelImageLow;
    Ref<Icon> weatherImage;
    Ref<Object> kmParent;
    Ref<Text> kmValueText, kmText, maxLimitSpeedText;
    float temperatureSpeed = 0;  // of the gauge's length a second
    FIELDS(MiniMapPanel, fuelImage, temperatureImage, fuelImageFull, fuelImageLow, weatherImage, kmParent, kmValueText,
           kmText, maxLimitSpeedText, temperatureSpeed)

    WeatherCondition weather = WeatherCondition::None;
    bool isEngineStarted = false;
    bool isNight = false;
    bool isInTown = false;
    int postedLimit = 0;
    float distanceCheckTime = 0;  // seconds to the next measuring
};

}  // namespace game
