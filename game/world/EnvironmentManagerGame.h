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
    Ref<Object> currentWeatherParticle;  // rain or snow, with its sound; none in dry weather
    FIELDS(EnvironmentManagerGame, skyMain)

    // For the cab
    std::string bugWindow1, bugWindow2, bugWindow3;  // keys of textures with ever more insects
    Curve wiperAnimationCurve{{{0, 0, true}, {1, 1, true}}};
    std::vector<std::string> hitchHikingSittingPersons,
        hitchHikingStandingPersons;  // keys of templates; the first is person 1

private:
    void Created() override;
};

}  // namespace game
