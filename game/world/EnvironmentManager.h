// Knows where the facilities of every place stand, and draws the weather for a city by the odds of its region.
#pragma once

#include "game/core/Manager.h"
#include "game/world/OtherCities.h"
#include "game/world/PlaceReferences.h"
#include "records/rules/WeatherCondition.h"

namespace game {

class EnvironmentManager final : public ManagerOf<EnvironmentManager> {
public:
    /// Never None. A city without a region has the odds of the temperate lands.
    static WeatherCondition GetRandomWeatherCondition(CityType cityType);

    std::vector<CityEnvironmentReference> cityEnvironmentReferenceList;  // left empty, all are filled from the map
    std::vector<VillageEnvironmentReference> villageEnvironmentReferenceList;
    std::vector<SpecialRoadEnvironmentReference> specialEnvironmentReferenceList;
    std::vector<OtherSpawnPointEnvironmentReference> otherSpawnPointEnvironmentReferenceList;
    std::vector<OtherCitiesCS> otherCities;
    Ref<Object> arrowTrailerForTutorial;  // off: copies of it are shown
    FIELDS(EnvironmentManager, arrowTrailerForTutorial, cityEnvironmentReferenceList, villageEnvironmentReferenceList,
           specialEnvironmentReferenceList, otherSpawnPointEnvironmentReferenceList, otherCities)

private:
    void Created() override;
};

}  // namespace game
