// For buttons that only pass a press on. Call these in Created.
#pragma once

#include "engine/device/Device.h"
#include "engine/ui/widgets/Button.h"

namespace game {

inline void LinkToEvent(engine::Button& button, engine::Event<>& event) {
    button.onClick.Add([&event] { event.Raise(); });
}

/// The page opens in the browser. False in a build that has no address for it: the button is then hidden.
inline bool LinkToPage(engine::Button& button, const std::string& address) {
    button.Owner().SetActive(!address.empty());
    button.onClick.Add([address] { engine::Service<engine::Device>().OpenInBrowser(address); });
    return !address.empty();
}

}  // namespace game
