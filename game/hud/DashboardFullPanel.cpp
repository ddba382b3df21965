#include "game/hud/DashboardFullPanel.h"

#include "game/vehicle/Circumstances.h"
#include "game/vehicle/physics/MTC_CarControllerV3.h"

namespace game {

REGISTER_COMPONENT(DashboardFullPanel);

void DashboardFullPanel::Frame() {
    if (const MTC_CarControllerV3* truck = PlayerTruck()) ShowSpeed(truck->speed);
}

void DashboardFullPanel::ShowSpeed(float speed) {
    constexpr float MilesInAKilometre = 0.62f;
    const int shown = Truncate(PlayerGeneralSettings().SpeedUnit == SpeedUnit::MPH ? speed * MilesInAKilometre : speed);
    if (std::exchange(shownSpeed, shown) != shown) speedText->SetText(Concat(shown));
}

}  // namespace game
