// What is baked for the sky beside the weathers. Whoever needs only these names, as the cells of the world do, isn't
// baked again when a weather changes.
#pragma once

#include <string_view>

namespace content {

namespace WeatherKey {
inline constexpr std::string_view MainSky = "Sky/Main";  // a template: a fair Sky, its light and a faint flare
inline constexpr std::string_view TornadoSky = "Sky/Tornado";
inline constexpr std::string_view TruckRainSpray = "Weather/TruckRainSpray";
inline constexpr std::string_view TruckSnowSpray = "Weather/TruckSnowSpray";
inline constexpr std::string_view TrailerRainSpray = "Weather/TrailerRainSpray";
inline constexpr std::string_view TrailerSnowSpray = "Weather/TrailerSnowSpray";
inline constexpr std::string_view SunFlare = "Weather/SunFlare";  // both belong below the sky's light
inline constexpr std::string_view SunFlareInside = "Weather/SunFlareInside";
inline constexpr std::string_view LightningPiece = "Weather/LightningPiece";    // a LineRenderer without points
inline constexpr std::string_view LightningStrike = "Weather/LightningStrike";  // one bolt, with its flash
inline constexpr std::string_view Thunderstorm = "Weather/Thunderstorm";        // on the ground: bolts strike round it
}  // namespace WeatherKey

namespace ReflectionKey {
inline constexpr std::string_view Day = "ReflectionDay";
inline constexpr std::string_view Night = "ReflectionNight";
inline constexpr std::string_view CityDay = "ReflectionCityDay";
inline constexpr std::string_view CityNight = "ReflectionCityNight";
inline constexpr std::string_view Garage = "GarageProbe";
inline constexpr std::string_view Showroom = "ShowroomProbe";
}  // namespace ReflectionKey

namespace PostKey {
inline constexpr std::string_view MainCamera = "Post/MainCamera";
inline constexpr std::string_view MenuCamera = "Post/MenuCamera";
}  // namespace PostKey

}  // namespace content
