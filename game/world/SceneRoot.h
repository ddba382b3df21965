// The object below which everything stands that must go with the menu or with the drive.
#pragma once

#include "engine/object/Object.h"
#include "game/records/Record.h"

namespace game {

/// What is made without a parent lands in "Master", and would outlive both.
class SceneRoot final : public Component {
public:
    /// Null while neither scene is there.
    static Object* Current() { return instance ? &instance->Owner() : nullptr; }

private:
    static inline InstanceRef<SceneRoot> instance;

    void Created() override { instance.LastWins(this); }
};

}  // namespace game
