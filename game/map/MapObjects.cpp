#include "game/map/MapObjects.h"

#include "engine/physics/Collider.h"
#include "engine/render/effects/WorldSprites.h"
#include "game/core/events/UIInitialize.h"

namespace game {

REGISTER_COMPONENT(CityLabelSide);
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

void CityLabelSide::Started() {
    const CityType city = Owner().Get<CityName>()->cityType;
    const auto isIn = [city](const std::vector<CityType>& side) { return std::ranges::count(side, city) > 0; };
    const Vec3 side(-isIn(left), isIn(above) - isIn(below), 0);
    if (side == Vec3(0)) return;

    WorldText& name = *Owner().GetInChildren<WorldText>();
    name.Owner().SetLocalPosition(side * name.Owner().LocalPosition().x);
    name.pivot = 0.5f - Vec2(side) / 2.f;
    BoxCollider& tapBox = *Owner().Get<BoxCollider>();
    tapBox.center = side * Vec3(tapBox.center.x, tapBox.size.y / 3, 0);
    tapBox.Reshape();
}

}  // namespace game
