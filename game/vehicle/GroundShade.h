// The dark patch below a truck or a trailer. It lies on the ground that the wheels stand on, however far a load presses
// the springs.
#pragma once

#include "records/Record.h"

namespace game {

class GroundShade final : public Component {
public:
    /// On the place that the model has for it. Null if there is none.
    static GroundShade* AddTo(Object& vehicle);

    std::vector<Ref<Object>> wheels;  // that are seen; without any it lies as modelled

private:
    void Created() override { modelled = Owner().LocalPosition(); }
    void FrameEnd() override;

    void ForEachFoot(const auto& visit) const;

    Vec3 modelled;
};

}  // namespace game
