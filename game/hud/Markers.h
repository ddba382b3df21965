// What marks people in the world.
#pragma once

#include "engine/object/Object.h"
#include "records/Record.h"

namespace game {

/// A label that stays upright and shows its front to the main camera. Whoever places it writes its texts.
class NamePrefab final : public Component {
public:
    Ref<Object> namePrefabText, levelPrefabText, driverLogoPrefab;
    FIELDS(NamePrefab, namePrefabText, levelPrefabText, driverLogoPrefab)

private:
    void Frame() override;
};

}  // namespace game
