// Apart from the weathers themselves: what is baked with them need not follow every change of the renderer.
#include "content/sky/Weathers.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/render/Rendering.h"

namespace content {

void ShowWeather(Sky& sky, std::string_view name) {
    const Weather& weather = WeatherNamed(name);
    sky.parameters = weather.Parameters();
    Service<Rendering>().surroundings.cover = {Service<Assets>().LoadNow<Texture>(weather.groundCover), Color{}};

    Destroy(sky.Owner().Find("Weather"));
    Object& effects = sky.Owner().AddChild("Weather");
    for (const std::string_view key : {weather.fogVolume, weather.precipitation})
        if (!key.empty()) InstantiateNow(key, {.parent = effects});
}

}  // namespace content
