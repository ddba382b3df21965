// The one mesh that holds the tyre marks of all wheels.
#pragma once

#include "engine/render/effects/SkidMarks.h"
#include "game/core/events/VantScene.h"

namespace game {

class MTC_Skidmarks final : public SkidMarks {
public:
    static inline InstanceRef<MTC_Skidmarks> Instance;

    /// Gives the `lastIndex` of the wheel's next call; -1 begins a trail.
    int AddSkidMark(Vec3 position, Vec3 normal, float intensity, int lastIndex) {
        return Add(position, normal, intensity, lastIndex);
    }

private:
    void Created() override {
        SkidMarks::Created();
        Instance.FirstWins(this);
    }
    void Enabled() override {
        SkidMarks::Enabled();
        // They lie on the ground of the cell that has gone.
        Listen(Vant::Events::VantScene::SceneGridCurrentActivated, [this] { Clear(); });
    }
};

}  // namespace game
