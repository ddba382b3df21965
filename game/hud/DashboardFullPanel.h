// The dashboard of the driving screen.
#pragma once

#include "engine/ui/widgets/Text.h"
#include "game/core/PayloadEnums.h"
#include "game/records/Record.h"

namespace game {

class DashboardFullPanel final : public Component {
public:
    static inline InstanceRef<DashboardFullPanel> Instance;

    /// Takes km/h, and shows a whole number in the player's unit.
    void ShowSpeed(float speed);
    void ChangedFrontLightStatus(FrontLightStatus status) { frontLightStatus = status; }

    Ref<Text> speedText;
    FIELDS(DashboardFullPanel, speedText)

    FrontLightStatus frontLightStatus = FrontLightStatus::offLight;  // what its light switch has to show

private:
    void Created() override { Instance.LastWins(this); }

    int shownSpeed = -1;
};

}  // namespace game
