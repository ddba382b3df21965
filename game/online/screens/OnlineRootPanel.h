// The way into a room: create one, or join one. Of those two screens only one is ever switched on.
#pragma once

#include "game/ui/VantPanel.h"

namespace game {

class OnlineRootPanel final : public VantPanel {
    void Enabled() override;
    void Open(const Ref<UIGroup>& screen, Event<>& show);
    void SelectFormerTruck();

    Ref<Button> createRouteButton, joinRouteButton, backButton;
    FIELDS(OnlineRootPanel, createRouteButton, joinRouteButton, backButton)

    std::string formerTruck;  // the one that stands in the hub
};

}  // namespace game
