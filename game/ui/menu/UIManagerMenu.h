// The root of all screens of the menu.
#pragma once

#include "engine/object/Object.h"
#include "game/records/Record.h"

namespace game {

class UIManagerMenu final : public Component {
public:
    static inline InstanceRef<UIManagerMenu> Instance;

    Ref<Object> companyRootPanel;
    FIELDS(UIManagerMenu, companyRootPanel)

private:
    void Created() override { Instance.LastWins(this); }
};

}  // namespace game
