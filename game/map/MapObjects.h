// The things in the miniature world that answer to a tap. Each has a collider on the layer Map.
#pragma once

#include "engine/object/Object.h"
#include "game/records/Enumerations.h"

namespace game {

/// A city's label, which lights up when the city is chosen for the first garage.
class CityName final : public Component {
public:
    CityType cityType = CityType::None;
    Ref<Object> tmpStationObjPassive, tmpStationObjActive;
    FIELDS(CityName, cityType, tmpStationObjPassive, tmpStationObjActive)

private:
    void Enabled() override;
    void Started() override { ShowChosen(false); }
    void SelectFirstGarage(CityType chosen) { ShowChosen(chosen == cityType); }
    void ShowChosen(bool chosen);
};

/// Beside a CityName: moves the name and its tap box round the dot, for the cities that have no room to their right.
class CityLabelSide final : public Component {
public:
    std::vector<CityType> left, above, below;
    FIELDS(CityLabelSide, left, above, below)

private:
    void Started() override;
};

/// The icon of a city that one can travel to.
class FastTravelCityName final : public Component {
public:
    CityType cityType = CityType::None;
    bool available = false;  // the trip is free
    FIELDS(FastTravelCityName, cityType, available)
};

class OpenOfficeButton final : public Component {};
class GetProButton final : public Component {};

class RegionLockParent final : public Component {
public:
    static inline InstanceRef<RegionLockParent> Instance;

    Ref<Object> northAmericaOpenOfficeButton, northAmericaGetProButton;
    Ref<Object> middleEastOpenOfficeButton, middleEastGetProButton;
    Ref<Object> europeOpenOfficeButton, europeGetProButton;
    FIELDS(RegionLockParent, northAmericaOpenOfficeButton, northAmericaGetProButton, middleEastOpenOfficeButton,
           middleEastGetProButton, europeOpenOfficeButton, europeGetProButton)

private:
    void Created() override { Instance.FirstWins(this); }
};

}  // namespace game
