// The weathers as they are seen: for each its sky, its fog, what falls and what it leaves on the ground. What a drive
// feels of them stands in records/rules/Weathers.h.
//
// All of it is baked. The game loads the keys that a weather's row names; ShowWeather does so for a plain scene.
// Besides the rows there are: the skies "Sky/<Sunny|Rain|Snow|Cloudy|Dust><Day|Night>", the main sky, the spray
// templates, the sun's flares, lightning, the reflections and the cameras' presets, all named below.
#pragma once

#include <algorithm>
#include <span>

#include "content/sky/Keys.h"
#include "engine/object/EnumTable.h"
#include "engine/render/Sky.h"
#include "records/rules/WeatherCondition.h"

namespace content {

using namespace engine;

struct WeatherRow {
    std::string_view name;           // as WeatherCondition has it
    std::string_view fogVolume;      // a template: FogVolume with a material of the same key
    float fogDistance;               // metres before the camera at which the game places it
    std::string_view precipitation;  // a template with the ParticleSystem on its first child; may be empty
    std::string_view groundCover;    // a texture for Surroundings::cover
    std::string_view sound;          // a loop; may be empty
    std::string_view soundInCab;     // the same from within

    std::string SkyKey() const { return Concat("Sky/", name); }
};

using records::WeatherCondition;

inline constexpr EnumTable<WeatherCondition, WeatherRow, WeatherCondition::Sunny> WeatherRows({
    {"Sunny", "Weather/SunnyFog", 220, "", "Weather/CoverSunny"},
    {"SunnyClear", "Weather/SunnyFog", 220, "", "Weather/CoverSunny"},
    {"SunnyCloudy", "Weather/SunnyFog", 220, "", "Weather/CoverSunny"},
    {"Cloudy", "Weather/CloudyFog", 180, "", "Weather/CoverCloud"},
    {"Rainy", "Weather/RainFog", 110, "Weather/Rain", "Weather/CoverRainy", "rain_outside", "rain_cab"},
    {"LightRainy", "Weather/LightRainFog", 140, "Weather/LightRain", "Weather/CoverRainy", "rain_light_outside",
     "rain_light_cab"},
    {"Snowy", "Weather/SnowFog", 100, "Weather/Snow", "Weather/CoverSnowy", "wind", "wind"},
    {"SnowyDark", "Weather/SnowDarkFog", 80, "Weather/SnowDark", "Weather/CoverSnowy", "wind", "wind"},
    {"Dusty", "Weather/DustFog", 70, "", "Weather/CoverDusty", "wind", "wind"},
    {"Foggy", "Weather/FoggyFog", 45, "", "Weather/CoverCloud"},
    {"LessFoggy", "Weather/LessFoggyFog", 90, "", "Weather/CoverCloud"},
});

/// A row, and how its sky is made.
struct Weather : WeatherRow {
    /// Turns an hour of a fair day into this weather's.
    void (*changeHour)(Mood& mood);
    /// Sets all that is the same throughout the day.
    void (*changeSky)(SkyParameters& sky);

    SkyParameters Parameters() const;
};

std::span<const Weather> Weathers();
/// An unknown name is a programming error.
const Weather& WeatherNamed(std::string_view name);

/// The sky of a tornado's cloud, which hides that of the weather.
SkyParameters UnderTornado();

/// Gives the sky this weather at once, with fog, precipitation and ground cover; their objects go below the sky.
void ShowWeather(Sky& sky, std::string_view name);

/// Fixed lights for photographs, beside the fair hours of engine::moods.
namespace moods {
using namespace engine::moods;
Mood Rain();
Mood Snow();
Mood Desert();
/// Under a tornado's cloud: a black sky over a sulphurous horizon.
Mood Storm();
}  // namespace moods

}  // namespace content
