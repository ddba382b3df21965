// Measures the free room behind a truck, and turns the reversing guide with the steering wheel.
#pragma once

#include "engine/object/Object.h"
#include "records/Record.h"

namespace game {

class MTC_CarControllerV3;

class CarReverseController final : public Component {
public:
    Ref<Object> Origin;
    std::vector<Ref<Object>> backLinePoints;
    float exval = 0, LinePower = 0;
    FIELDS(CarReverseController, Origin, backLinePoints, exval, LinePower)

    int maxDistance = 20;
    float distance = 0;

private:
    void Started() override;
    void Physics() override;

    Ref<MTC_CarControllerV3> truck;
};

}  // namespace game
