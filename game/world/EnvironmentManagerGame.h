// The root of what stands in the world, in the menu as in the drive.
#pragma once

#include "engine/render/Sky.h"
#include "engine/render/Texture.h"
#include "game/records/Enumerations.h"

namespace game {

class EnvironmentManagerGame final : public Component {
public:
    static inline InstanceRef<EnvironmentManagerGame> Instance;

    void EnterShowroom();

    bool showroomActivated = false;
    Handle<Texture> reflectionShowroom;
    WeatherCondition currentWeatherCondition = WeatherCondition::None;
    Ref<Sky> skyMain;
    FIELDS(EnvironmentManagerGame, skyMain)

private:
    void Created() override { Instance.LastWins(this); }
};

}  // namespace game
