#include "game/hud/DashboardFullPanel.h"

#include "game/vehicle/Circumstances.h"

namespace game {

REGISTER_COMPONENT(DashboardFullPanel);

void DashboardFullPanel::ShowSpeed(float speed) {
    constexpr float MilesInAKilometre = 0.62f;
    const int shown = Truncate(PlayerGeneralSettings().SpeedUnit == SpeedUnit::MPH ? speed * MilesInAKilometre : speed);
    if (std::exchange(shownSpeed, shown) != shown) speedText->SetText(Concat(shown));
}

}  // namespace game
