// What the weather puts into the air. While the sky blends from one to the next there is something of both.
#pragma once

#include "game/world/weather/Spell.h"
#include "records/rules/Weathers.h"

namespace game {

class WeatherEffects final : public Component {
public:
    explicit WeatherEffects(Sky& sky) : sky(sky) {}

    /// It comes as the sky blends, and what there was goes.
    void Build(WeatherCondition weather, float fogSeconds);
    /// At once.
    void Clear();
    /// Goes as far as the sky does. True if something has gone for good.
    bool Blend(float share);
    void Shelter(bool value);
    void HearFromCab(bool inside);
    void Follow(const Object* truck) const;

    /// None if nothing is built.
    WeatherCondition Shown() const { return shown; }
    bool IsRaining() const { return WeatherRules[shown].lies == OnRoad::Water; }
    bool IsSheltered() const { return sheltered; }
    /// 0..1, of all weathers whose rule has this value.
    template <class Value>
    float ShareOf(Value WeatherRule::* column, Value value) const {
        float sum = 0;
        for (const Ref<Spell>& spell : spells)
            if (WeatherRules[spell->weather].*column == value) sum += spell->Share();
        return sum;
    }

    int rndSnowy = 0;  // unless 0, Snowy brings neither flakes nor fog

private:
    Ref<Sky> sky;
    WeatherCondition shown = WeatherCondition::None;
    std::vector<Ref<Spell>> spells;
    bool sheltered = false, heardFromCab = false;
};

}  // namespace game
