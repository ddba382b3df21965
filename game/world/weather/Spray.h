// On a truck or a trailer: the water or snow that its wheels throw up.
#pragma once

#include "game/world/weather/WeatherEffects.h"

namespace game {

class Spray final : public Component {
public:
    struct Kind {
        std::string_view rain, snow;  // templates
        Vec3 place;
        float fromKmh;
    };
    static const Kind OfTruck, OfTrailer;

    Spray(WeatherEffects& weather, const Kind& kind) : weather(weather), kind(kind) {}

private:
    void Created() override;
    void FrameEnd() override;

    Ref<WeatherEffects> weather;
    Kind kind;
    Ref<Object> rainParticles, snowParticles;
    double stopsAt = 0;  // game seconds
};

}  // namespace game
