// Holds the kind of drive that is under way and the mission points, and turns a released trailer into a delivery.
#pragma once

#include "game/core/Manager.h"
#include "game/core/PayloadEnums.h"
#include "game/world/MissionReferences.h"

namespace game {

class MissionManager final : public ManagerOf<MissionManager> {
public:
    /// Null if the city has no points.
    const CityMissionReference* FindCity(CityType city) const;
    void OnParkModeChanged(Parkmode mode) { tmpparkmode = mode; }

    MissionType missionType = MissionType::None;
    Parkmode tmpparkmode = Parkmode::skipParking;

    std::vector<CityMissionReference> cityMissionReferenceList;  // left empty, all are filled from the baked map
    std::vector<VillageMissionReference> villageMissionReferenceList;
    std::vector<SpecialMissionReference> specialMissionReferenceList;
    FIELDS(MissionManager, cityMissionReferenceList, villageMissionReferenceList, specialMissionReferenceList)

private:
    void Created() override;
    void Enabled() override;
    void OnTrailerBraked();
};

}  // namespace game
