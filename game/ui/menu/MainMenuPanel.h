// The hub of the menu.
#pragma once

#include "engine/ui/UIGroup.h"
#include "game/records/Record.h"

namespace game {

class MainMenuPanel final : public Component {
public:
    static inline InstanceRef<MainMenuPanel> Instance;

    Ref<UIGroup> onMissionPanel;  // shown while a mission is under way
    FIELDS(MainMenuPanel, onMissionPanel)

private:
    void Created() override { Instance.LastWins(this); }
};

}  // namespace game
