// Small components for a shop in the world. The game's own scenes build theirs without them.
#pragma once

#include "engine/object/Object.h"
#include "game/records/Record.h"

namespace game {

/// Puts a shop's icon where it stands.
class ShopIconSpawner final : public Component {
public:
    std::string iconNameToSpawn;
    FIELDS(ShopIconSpawner, iconNameToSpawn)

private:
    void Created() override;
};

class ShopTriggerProperties final : public Component {};

}  // namespace game
