// The root of all screens of a drive.
#pragma once

#include "engine/ui/Canvas.h"
#include "game/records/Record.h"

namespace game {

class UIManagerGamePlay final : public Component {
public:
    static inline InstanceRef<UIManagerGamePlay> Instance;

    Ref<Canvas> rootCanvas;
    FIELDS(UIManagerGamePlay, rootCanvas)

private:
    void Created() override { Instance.LastWins(this); }
};

}  // namespace game
