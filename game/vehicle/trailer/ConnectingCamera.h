// Shows the coupling for three seconds as a yard's security camera would.
#pragma once

#include "engine/render/Camera.h"
#include "records/Record.h"

namespace game {

class ConnectingCamera final : public Component {
public:
    static void Show(const Object& truck);

    /// True while it shows: the driving screen then gives way to the camera's frame.
    static Event<bool> showing;

private:
    void Enabled() override;
    void Disabled() override;

    std::vector<Ref<Camera>> switchedOff;
};

}  // namespace game
