// A figure that waits at the roadside for a lift, or rides along.
#pragma once

#include "engine/object/Object.h"
#include "records/Record.h"

namespace game {

class HitchHikingPerson final : public Component {
public:
    int personID = 0;  // from 1
    int price = 0;
    FIELDS(HitchHikingPerson, personID, price)
};

}  // namespace game
