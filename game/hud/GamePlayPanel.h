// The driving screen.
#pragma once

#include "engine/ui/UIGroup.h"
#include "engine/ui/widgets/Button.h"
#include "game/records/Record.h"

namespace game {

class GamePlayPanel final : public Component {
public:
    static inline InstanceRef<GamePlayPanel> Instance;

    Ref<UIGroup> rMirrorPanel;       // the picture of the right mirror
    Ref<Button> rMirrorPanelButton;  // beside a ButtonImageSelector
    FIELDS(GamePlayPanel, rMirrorPanel, rMirrorPanelButton)

private:
    void Created() override { Instance.LastWins(this); }
};

}  // namespace game
