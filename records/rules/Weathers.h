// The weathers as a drive feels them. How each looks and sounds stands in content/sky/Weathers.h.
#pragma once

#include "engine/object/EnumTable.h"
#include "records/rules/WeatherCondition.h"

namespace records {

enum class OnRoad { Nothing, Water, Snow, Dust };

/// By the region of the world: a weather comes as often as its share of the column.
struct WeatherOdds {
    int africa, middleEast, farEast, centralAmerica, elsewhere;
};

struct WeatherRule {
    const char* word;    // online rooms name its icon and text "weather-" and "weather_" with it
    const char* symbol;  // on the dashboard by day
    WeatherOdds odds;
    OnRoad lies = OnRoad::Nothing;
    OnRoad grip = lies;              // what wheels feel of it
    OnRoad spray = OnRoad::Nothing;  // what they throw up
    bool isClear = false;            // at night its symbol is a moon
    bool wetsGlass = false;
    bool isMurky = false;   // traffic has its lamps on
    bool isInRooms = true;  // of those that are made up
    const char *loadingDay = "loading_sunset", *loadingNight = "loading_sunset";
};

inline constexpr EnumTable<WeatherCondition, WeatherRule> WeatherRules({
    // None: nobody has chosen any
    {.word = "sun",
     .symbol = nullptr,
     .odds = {},
     .isClear = true,
     .isInRooms = false,
     .loadingDay = "loading_sunny_day",
     .loadingNight = "loading_night"},
    // Sunny
    {.word = "sun",
     .symbol = "wb_sunny",
     .odds = {14, 14, 14, 14, 14},
     .isClear = true,
     .loadingDay = "loading_sunny_day",
     .loadingNight = "loading_night"},
    // SunnyClear
    {.word = "sun", .symbol = "wb_sunny", .odds = {14, 14, 14, 14, 14}, .isClear = true},
    // SunnyCloudy
    {.word = "fair", .symbol = "cloud_queue", .odds = {14, 14, 14, 14, 14}},
    // Cloudy
    {.word = "cloud", .symbol = "cloud", .odds = {3, 3, 3, 3, 3}},
    // Rainy
    {.word = "rain",
     .symbol = "water_drop",
     .odds = {0, 0, 30, 28, 28},
     .lies = OnRoad::Water,
     .spray = OnRoad::Water,
     .wetsGlass = true,
     .isMurky = true,
     .loadingDay = "loading_rainy_day",
     .loadingNight = "loading_rainy_night"},
    // LightRainy: too little to slip on
    {.word = "drizzle",
     .symbol = "grain",
     .odds = {0, 0, 30, 4, 4},
     .lies = OnRoad::Water,
     .grip = OnRoad::Nothing,
     .wetsGlass = true,
     .isMurky = true},
    // Snowy
    {.word = "snow",
     .symbol = "ac_unit",
     .odds = {0, 0, 0, 0, 12},
     .lies = OnRoad::Snow,
     .spray = OnRoad::Snow,
     .wetsGlass = true,
     .isMurky = true,
     .loadingDay = "loading_snowy_day",
     .loadingNight = "loading_snowy_night"},
    // SnowyDark: too cold and dry to slip on, or to stick to glass
    {.word = "snow",
     .symbol = "ac_unit",
     .odds = {0, 0, 0, 0, 4},
     .lies = OnRoad::Snow,
     .grip = OnRoad::Nothing,
     .isMurky = true},
    // Dusty
    {.word = "dust",
     .symbol = "air",
     .odds = {20, 30, 2, 0, 0},
     .lies = OnRoad::Dust,
     .isMurky = true,
     .loadingDay = "loading_dusty",
     .loadingNight = "loading_rainy_night"},
    // Foggy
    {.word = "fog",
     .symbol = "waves",
     .odds = {3, 3, 3, 3, 3},
     .isMurky = true,
     .loadingDay = "loading_dusty",
     .loadingNight = "loading_rainy_night"},
    // LessFoggy
    {.word = "fog", .symbol = "waves", .odds = {2, 2, 2, 2, 2}, .isMurky = true, .isInRooms = false},
});

}  // namespace records
