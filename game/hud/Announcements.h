// Two timed sequences of a drive: the banner at the edge of a town, and the ferry's crossing.
#pragma once

#include "engine/ui/widgets/Bar.h"
#include "game/ui/VantPanel.h"
#include "records/catalogue/Places.h"

namespace game {

/// Shown for each place that differs from the last one. It never takes a touch.
class WelcomeCityPanel final : public VantPanel {
    void Enabled() override;
    void ShowWelcomeCityPanel(CityType city, VillageType village);
    void ChangeWelcomeText(CityType city, VillageType village);
    Routine Play(CityType city, VillageType village);

    Ref<Text> welcomeCityText;
    FIELDS(WelcomeCityPanel, welcomeCityText)

    CityType tempCityType = CityType::None;
    VillageType tempVillageType = VillageType::None;
    bool hasSetOut = false;  // the player sees the road
    RoutineHandle playing;
};

/// Hides the jump from one port to the other, then brings the driving screen back.
class FerryCrossing final : public VantPanel {
    void Enabled() override;
    Routine RoroShipStartRoute(CityType destination);

    Ref<Image> backdrop;  // it takes too much memory to lie in every drive
    Ref<Text> destinationText;
    Ref<Bar> progress;
    FIELDS(FerryCrossing, backdrop, destinationText, progress)

    bool hasLanded = false;
    RoutineHandle crossing;
};

}  // namespace game
