// On a truck's root: the wheels that wear snow chains, and the chains that are on them.
#pragma once

#include "engine/object/Object.h"
#include "records/rules/WeatherCondition.h"

namespace game {

class PartKeeperSimple final : public Component {
public:
    /// From the controller beside it: left and right by turns, from the front to the back.
    void SetWheelPositions();
    /// True puts them on after a second, if they are still called for then. A truck carries one set at most.
    void SetSnowTires(bool value);
    void ClearTireList();

    Ref<Object> partsParentPosition;
    std::vector<Ref<Object>> wheelPositions, tireList;
    FIELDS(PartKeeperSimple, partsParentPosition, wheelPositions, tireList)

private:
    void Created() override { SetWheelPositions(); }
    void Enabled() override;
    void Started() override;
    void OnWeatherChanged(WeatherCondition weather);
    Routine PutChainsOn();

    RoutineHandle placing;
};

}  // namespace game
