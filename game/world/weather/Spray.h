// On a truck or a trailer: the water or snow that its wheels throw up.
#pragma once

#include "engine/render/effects/ParticleSystem.h"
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
    /// The faster it goes, the more is thrown up, and the further it is dragged along.
    struct Mist {
        OnRoad kind;
        Ref<ParticleSystem> particles;
        float fullRate;
    };

    Ref<Object> rainParticles, snowParticles;
    std::vector<Mist> mists;
    double stopsAt = 0;  // game seconds
};

}  // namespace game
