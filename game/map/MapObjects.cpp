#include "game/map/MapObjects.h"

#include "game/core/events/UIInitialize.h"

namespace game {

REGISTER_COMPONENT(CityName);
REGISTER_COMPONENT(FastTravelCityName);
REGISTER_COMPONENT(GetProButton);
REGISTER_COMPONENT(OpenOfficeButton);
REGISTER_COMPONENT(RegionLockParent);

void CityName::Enabled() { Listen<&CityName::SelectFirstGarage>(Vant::Events::UIInitialize::SelectFirstGarage); }

void CityName::ShowChosen(bool chosen) {
    if (!tmpStationObjPassive || !tmpStationObjActive) return;
    tmpStationObjActive->SetActive(chosen);
    tmpStationObjPassive->SetActive(!chosen);
}

}  // namespace game
