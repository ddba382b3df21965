// The things in the miniature world that answer to a tap. Each has a collider on the layer Map.
#pragma once

#include "engine/object/Object.h"
#include "records/catalogue/Places.h"

namespace game {

/// A city's label, which lights up when the city is chosen for the first garage.
class CityName final : public Component {
public:
    CityType cityType = CityType::None;
    Ref<Object> tmpStationObjPassive, tmpStationObjActive;
    FIELDS(CityName, cityType, tmpStationObjPassive, tmpStationObjActive)

private:
    // A label is switched off while it is out of sight, and must not miss a choice meanwhile.
    void Created() override;
    void SelectFirstGarage(CityType chosen);
    void CountrySelected() { SelectFirstGarage(CityType::None); }
};

/// The icon of a city that one can travel to.
class FastTravelCityName final : public Component {
public:
    CityType cityType = CityType::None;
    bool available = false;  // the trip is free
    FIELDS(FastTravelCityName, cityType, available)

private:
    void Enabled() override;
};

class OpenOfficeButton final : public Component {
public:
    void OpenCompanyOfficePanel();
};

class GetProButton final : public Component {
public:
    static void OpenProPackPanel();
};

/// The veils over the three regions, each with a padlock and one of two buttons.
class RegionLockParent final : public Component {
public:
    static inline InstanceRef<RegionLockParent> Instance;

    void LockAllBut(std::span<const RegionType> open);
    /// Whoever has a region's ticket is offered an office there.
    void CheckProPackButton();
    /// Leaves the padlocks.
    void HideButtons();
    /// From near by they can be neither seen nor tapped.
    void ScaleButtons(float scale, float cameraDistance);

    Ref<Object> northAmericaLockArea, middleEastLockArea, europeLockArea;
    Ref<Object> northAmericaOpenOfficeButton, northAmericaGetProButton;
    Ref<Object> middleEastOpenOfficeButton, middleEastGetProButton;
    Ref<Object> europeOpenOfficeButton, europeGetProButton;
    FIELDS(RegionLockParent, northAmericaLockArea, middleEastLockArea, europeLockArea, northAmericaOpenOfficeButton,
           northAmericaGetProButton, middleEastOpenOfficeButton, middleEastGetProButton, europeOpenOfficeButton,
           europeGetProButton)

private:
    struct Lock {
        RegionType region;
        Object &area, &openOffice, &getPro;
    };

    void Created() override { Instance.FirstWins(this); }
    std::array<Lock, 3> Locks() const;
};

}  // namespace game
