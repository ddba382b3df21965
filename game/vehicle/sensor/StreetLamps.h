// Street lamps only look lit. Those that the truck is near get real lights, which go along from lamp to lamp.
#pragma once

#include "engine/physics/Collider.h"

namespace game {

class SpotLights;

class StreetLamps final : public engine::Component {
public:
    void Enter(engine::Object& zone);
    void Leave(const engine::Object& zone);
    static void SwitchOffSharedLights();

private:
    void Enabled() override;
    bool AreRealLightsWanted() const;
    void BringSharedLight(const SpotLights& lamp);

    bool isNight = false;
    engine::Ref<SpotLights> nearing;  // the far zone that was entered last, until it is left
};

}  // namespace game
