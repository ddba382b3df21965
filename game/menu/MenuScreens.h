// Every screen of the menu, one row each. UIManagerMenu shows them, and knows the way back.
#pragma once

#include <string_view>
#include <variant>

#include "engine/ui/UIGroup.h"
#include "records/player/CompanyItems.h"

namespace game {

struct MenuScreen {
    enum class Kind {
        Place,    // lies in mainParent, and takes the place of the last one
        Overlay,  // hides mainParent, and leads back to whatever it was opened from
        PopUp,    // lies over all of these, until it is closed or the hub is entered anew
    };
    enum class TopBar { Whole, Trimmed, None };  // trimmed: the player's corner belongs to the way back

    std::string_view id;  // of its element, which has a UIGroup; the last one, if there are more
    /// A false payload closes a pop-up. None: code that knows the screen shows it.
    std::variant<Event<>*, Event<bool>*, Event<Shared<InventoryCompanyDriver>>*> show;
    Kind kind = Kind::PopUp;
    std::string_view panel;  // what MainMenuPanel::currentPanel says meanwhile
    TopBar topBar = TopBar::None;
    bool drawsWorld = false;  // behind a place
    bool keepsTruck = false;  // whoever comes back to the hub from here finds the truck still in its yard
    Ref<UIGroup> group = {};
};

/// The hub comes first. The menu fills in the groups.
std::vector<MenuScreen> MenuScreens();

}  // namespace game
