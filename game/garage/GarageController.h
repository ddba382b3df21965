// A garage of the company in the world. Its doors' triggers lie below it.
#pragma once

#include "engine/object/Object.h"
#include "game/records/Record.h"

namespace game {

class GarageController final : public Component {
public:
    std::vector<Ref<Object>> characterSpawnPointList, truckSpawnPointList;
    FIELDS(GarageController, characterSpawnPointList, truckSpawnPointList)
};

}  // namespace game
