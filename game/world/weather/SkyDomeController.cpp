#include "game/world/weather/SkyDomeController.h"

#include "engine/object/Random.h"
#include "game/backend/OfferBeingDriven.h"
#include "game/core/events/Time.h"
#include "game/vehicle/Circumstances.h"

namespace game {

using enum WeatherCondition;

REGISTER_COMPONENT(SkyDomeController);

void SkyDomeController::Enabled() {
    Listen(Vant::Events::Time::OnSunrise, [this] { FollowTheSun(false); });
    Listen(Vant::Events::Time::OnSunset, [this] { FollowTheSun(true); });
}

void SkyDomeController::Started() {
    if (PlayFabManager::Instance && OffersOf(GetPfProfile(), PlayerDrive().MissionType))
        mission = OfferBeingDriven(GetPfProfile());
    if (mission) CheckCurrentWeather(mission->WeatherCondition);
    After(Dice().Range(120.0f, 240.0f),
          [this] { CheckCurrentWeather(WeatherCondition(Dice().Range(int(None), int(LessFoggy) + 1))); });
    multiplier /= 10;
}

void SkyDomeController::FollowTheSun(bool night) {
    isNight = night;
    CheckCurrentWeather(currentWeatherCondition);
}

void SkyDomeController::CheckCurrentWeather(WeatherCondition weather) {
    constexpr std::pair<WeatherCondition, const char*> Presets[] = {
        {Sunny, "Sunny"}, {Cloudy, "Cloudy"}, {Rainy, "Rain"}, {Snowy, "Snow"}, {Dusty, "Dust"}};
    currentWeatherCondition = weather;
    for (const auto& [own, name] : Presets)
        if (own == weather) currentSky = Handle<SkyParameters>(Concat("Sky/", name, isNight ? "Night" : "Day"));
}

void SkyDomeController::Frame() {
    if (!skyMain || !currentSky) return;
    SkyParameters& sky = skyMain->parameters;
    const auto ownColors = std::tuple(sky.day.skyColor, sky.night.skyColor, sky.night.discColor);
    sky.Blend(sky, *currentSky, Clamp01(multiplier * Time::Delta()));
    std::tie(sky.day.skyColor, sky.night.skyColor, sky.night.discColor) = ownColors;
}

}  // namespace game
