#include "game/world/MapLoadingManager.h"

#include "game/world/BakedPlaces.h"

namespace game {

REGISTER_COMPONENT(MapLoadingManager);

void MapLoadingManager::Created() {
    ManagerOf::Created();
    if (!cityReferenceList.empty()) return;
    cityReferenceList = ReferencesOf<CityReference>("city", Owner());
    villageReferenceList = ReferencesOf<VillageReference>("village", Owner());
    specialReferenceList = ReferencesOf<SpecialReference>("special", Owner());
}

std::optional<SerializeVector2Int> MapLoadingManager::CellOf(CityType city) const {
    const auto found = std::ranges::find(cityReferenceList, city, &CityReference::cityType);
    return found == cityReferenceList.end() ? std::nullopt : std::optional(found->mapPart);
}

}  // namespace game
