// The dashboard of the driving screen.
#pragma once

#include "engine/ui/widgets/Text.h"
#include "game/records/Record.h"

namespace game {

class DashboardFullPanel final : public Component {
public:
    /// Takes km/h, and shows a whole number in the player's unit.
    void ShowSpeed(float speed);

    Ref<Text> speedText;
    FIELDS(DashboardFullPanel, speedText)

private:
    void Frame() override;

    int shownSpeed = -1;
};

}  // namespace game
