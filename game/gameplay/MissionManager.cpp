#include "game/gameplay/MissionManager.h"

#include "game/core/events/GamePlay.h"
#include "game/core/events/UIGamePlay.h"
#include "game/world/BakedPlaces.h"

namespace game {

using namespace Vant::Events;

REGISTER_COMPONENT(MissionManager);

void MissionManager::Created() {
    ManagerOf::Created();
    if (!cityMissionReferenceList.empty()) return;
    cityMissionReferenceList = ReferencesOf<CityMissionReference>("city", Owner());
    villageMissionReferenceList = ReferencesOf<VillageMissionReference>("village", Owner());
    specialMissionReferenceList = ReferencesOf<SpecialMissionReference>("special", Owner());
}

void MissionManager::Enabled() {
    Listen<&MissionManager::OnParkModeChanged>(UIGamePlay::ParkModeChanged);
    Listen<&MissionManager::OnTrailerBraked>(GamePlay::TrailerBraked);
}

void MissionManager::OnTrailerBraked() {
    switch (tmpparkmode) {
        case Parkmode::skipParking: return GamePlay::MissionCompleted.Raise(TrailerDeliveryType::Fast);
        case Parkmode::reverseParking: return GamePlay::MissionCompleted.Raise(TrailerDeliveryType::Full);
        case Parkmode::perpendicularParking: return GamePlay::MissionCompleted.Raise(TrailerDeliveryType::Close);
    }
}

const CityMissionReference* MissionManager::FindCity(CityType city) const {
    const auto found = std::ranges::find(cityMissionReferenceList, city, &CityMissionReference::cityType);
    return found == cityMissionReferenceList.end() ? nullptr : &*found;
}

}  // namespace game
