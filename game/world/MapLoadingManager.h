// Knows in which cell of the map each place lies, and how the coming scene chooses its cell.
#pragma once

#include "game/core/Manager.h"
#include "game/world/PlaceReferences.h"

namespace game {

class MapLoadingManager final : public ManagerOf<MapLoadingManager> {
public:
    std::optional<SerializeVector2Int> CellOf(CityType city) const;

    std::vector<CityReference> cityReferenceList;  // left empty, all three are filled from the baked map
    std::vector<VillageReference> villageReferenceList;
    std::vector<SpecialReference> specialReferenceList;
    FIELDS(MapLoadingManager, cityReferenceList, villageReferenceList, specialReferenceList)

    bool continueMission = false;  // the coming drive resumes the stored one, in its cell
    bool gridChange = false;       // the truck has crossed into another cell

private:
    void Created() override;
};

}  // namespace game
