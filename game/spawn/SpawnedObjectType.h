// Marks a trigger within which a part of the map's content is switched on.
#pragma once

#include "engine/object/Object.h"
#include "records/Record.h"

namespace game {

class SpawnedObjectType final : public Component {
public:
    NESTED_ENUM(SpawnedType, bigArea, smallArea, xSmallArea);

    /// Tells the cells that the player has entered or left it.
    void Report(bool entered) const;

    SpawnedType spawnedType = SpawnedType::bigArea;
    FIELDS(SpawnedObjectType, spawnedType)
};

}  // namespace game
