// A plain director of a sky: the mission's weather by day and by night, and one change of it.
#pragma once

#include "engine/render/Sky.h"
#include "game/records/MissionOffers.h"
#include "game/records/Record.h"

namespace game {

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

}  // namespace game
