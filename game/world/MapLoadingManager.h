// Knows in which cell of the map each city lies, and how the coming scene chooses its cell.
#pragma once

#include "game/core/Manager.h"
#include "game/records/Values.h"

namespace game {

struct CityReference {
    CityType cityType = CityType::None;
    SerializeVector2Int mapPart;
    FIELDS(CityReference, cityType, mapPart)
};

class MapLoadingManager final : public ManagerOf<MapLoadingManager> {
public:
    std::optional<SerializeVector2Int> CellOf(CityType city) const;

    std::vector<CityReference> cityReferenceList;  // left empty, it is filled from the baked map
    FIELDS(MapLoadingManager, cityReferenceList)

    bool continueMission = false;  // the coming drive resumes the stored one, in its cell
    bool gridChange = false;       // the truck has crossed into another cell

private:
    void Created() override;
};

}  // namespace game
