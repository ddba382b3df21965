// The object below which everything stands that must go with the menu or with the drive.
#pragma once

#include "engine/object/Object.h"
#include "records/Values.h"

namespace game {

/// What is made without a parent lands in "Master", and would outlive both.
class SceneRoot final : public Component {
public:
    /// Null while neither scene is there.
    static Object* Current() { return instance ? &instance->Owner() : nullptr; }
    /// A child of it that is active only while that cell is the current one: all cells share one frame.
    static Object* OfCell(SerializeVector2Int cell);

private:
    static inline InstanceRef<SceneRoot> instance;

    void Created() override { instance.LastWins(this); }
    void Enabled() override;
    void FollowCurrentCell();

    std::map<std::pair<int, int>, Ref<Object>> cells;
};

}  // namespace game
