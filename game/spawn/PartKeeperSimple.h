// On a truck's root: the wheels that wear snow chains, and the chains that are on them.
#pragma once

#include "engine/object/Object.h"
#include "game/records/Record.h"

namespace game {

class PartKeeperSimple final : public Component {
public:
    /// From the controller beside it: left and right by turns, from the front to the back.
    void SetWheelPositions();

    Ref<Object> partsParentPosition;
    std::vector<Ref<Object>> wheelPositions, tireList;
    FIELDS(PartKeeperSimple, partsParentPosition, wheelPositions, tireList)

private:
    void Created() override { SetWheelPositions(); }
};

}  // namespace game
