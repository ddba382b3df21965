// What nods on its neck as the cab brakes, turns and jolts: the head of a dog, a face on a spring.
#pragma once

#include "engine/object/Object.h"
#include "records/Record.h"

namespace game {

class NoddingHead final : public Component {
public:
    Vec3 weight{0, -3, -3};  // from the neck towards its heavy side, as long as the degrees that 1 m/s² turns it by
    float pace = 2;          // nods a second
    FIELDS(NoddingHead, weight, pace)

private:
    void Physics() override;
    void Frame() override;

    Vec3 velocity{0};                    // m/s, of the neck
    Vec3 speed{0}, turn{0}, earlier{0};  // degrees a second; degrees, now and one physics step before
    Vec3 shown{0};                       // degrees
};

}  // namespace game
