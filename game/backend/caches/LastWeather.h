// The weather that there was last, whether in a drive or in the hub. Like the player's clock it outlives the game.
#pragma once

#include "records/rules/WeatherCondition.h"

namespace game {

class PF_Profile;

void NoteWeather(WeatherCondition weather);
/// A load sets out in the weather of its offer. Whatever else begins goes on in the last one: the hub, a free drive,
/// and a load that is continued.
WeatherCondition WeatherOfNextScene(const PF_Profile& profile);

}  // namespace game
