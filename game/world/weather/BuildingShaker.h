// A building that goes with the object tagged "Ground", while its floors lag behind and swing back.
#pragma once

#include "game/world/weather/SpringChain.h"

namespace game {

/// Tugs its object to and fro, as the wind does at a building's footing.
class Gusts final : public Component {
public:
    float reach = 0.15f;  // metres to either side
    float beat = 0.9f;    // radians a second
    FIELDS(Gusts, reach, beat)

private:
    void Physics() override;
};

class BuildingShaker final : public SpringChain {
public:
    ChainLinks floorArray;
    Ref<Object> groundObj;
    Vec3 startPos{0};  // from the ground object
    MORE_FIELDS(BuildingShaker, SpringChain, floorArray)

private:
    void Started() override;
    void Physics() override;
    Vec3 ForceOn(size_t floor) const override;
};

}  // namespace game
