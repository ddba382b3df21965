#include "game/backend/caches/LastWeather.h"

#include "engine/assets/Preferences.h"
#include "game/backend/caches/OfferBeingDriven.h"

namespace game {

namespace {

constexpr char LastWeather[] = "LastWeather";

}  // namespace

void NoteWeather(WeatherCondition weather) { Service<Preferences>().SetText(LastWeather, NameOf(weather)); }

WeatherCondition WeatherOfNextScene(const PF_Profile& profile) {
    const bool setsOut = profile.profileGame->ProfileGameState == ProfileGameState::Selected;
    if (const Shared<MissionData> load = setsOut ? OfferBeingDriven(profile) : nullptr) return load->WeatherCondition;
    return ParseEnum<WeatherCondition>(Service<Preferences>().GetText(LastWeather)).value_or(WeatherCondition::Sunny);
}

}  // namespace game
