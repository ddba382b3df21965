#include "game/world/MapLoadingManager.h"

#include "game/world/MissionReferences.h"

namespace game {

REGISTER_COMPONENT(MapLoadingManager);

void MapLoadingManager::Created() {
    ManagerOf::Created();
    if (!cityReferenceList.empty()) return;
    for (const CityPoints& city : LoadCityPoints()) cityReferenceList.push_back({city.cityType, city.mapPart});
}

std::optional<SerializeVector2Int> MapLoadingManager::CellOf(CityType city) const {
    const auto found = std::ranges::find(cityReferenceList, city, &CityReference::cityType);
    return found == cityReferenceList.end() ? std::nullopt : std::optional(found->mapPart);
}

}  // namespace game
