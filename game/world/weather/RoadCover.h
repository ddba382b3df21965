// Lets water, snow and dust settle on the ground, and go again.
#pragma once

#include "content/sky/Roadside.h"
#include "engine/object/Object.h"
#include "engine/render/Material.h"
#include "records/rules/WeatherCondition.h"

namespace game {

/// While it is disabled the ground is shown bare. It doesn't use tweens, which end with every change of cell.
class RoadCover final : public Component {
public:
    void Show(WeatherCondition weather, float coverSeconds, float snowSeconds);
    /// Bare at once.
    void Sweep();

    float snowRange = 0;  // 0..1
    float dustRange = 0;  // of a land that is dusty in every weather

private:
    struct Decal {
        content::Decals row;
        Handle<Material> material;
    };

    void Created() override;
    void Disabled() override;
    void Frame() override;
    void ApplyDecals();

    std::vector<Decal> decalForWeather;
    Handle<Texture> _decalSnowy, _decalDusty;
    Handle<Texture> lying, wanted;  // none: bare
    float amount = 0;               // of what lies, 0..1
    bool snows = false;
    float coverSeconds = 0, snowSeconds = 0;
};

}  // namespace game
