// Holds the points at which missions begin.
#pragma once

#include "game/core/Manager.h"
#include "game/world/MissionReferences.h"

namespace game {

class MissionManager final : public ManagerOf<MissionManager> {
public:
    /// Null if the city has no points.
    const CityMissionReference* FindCity(CityType city) const;

    std::vector<CityMissionReference> cityMissionReferenceList;  // left empty, it is filled from the baked map
    FIELDS(MissionManager, cityMissionReferenceList)

private:
    void Created() override;
};

}  // namespace game
