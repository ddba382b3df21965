// The robot's fingers and keys. On Linux they feed Input, as the window does. In a browser whoever drives the page puts
// real ones on it, so that all that lies between the glass and Input is played, too.
#pragma once

#include "engine/device/Input.h"

namespace stories {

class Hand final : public engine::System {
public:
    using Kind = engine::InputEvent::Kind;

    /// Reaches the game before its next frame.
    void Feed(engine::InputEvent event);
    void TouchDown(engine::Vec2 at, int id = 0) { Feed({Kind::TouchDown, id, at}); }
    void TouchMove(engine::Vec2 to, int id = 0) { Feed({Kind::TouchMove, id, to}); }
    void TouchUp(int id = 0) { Feed({Kind::TouchUp, id}); }
    void Tap(engine::Vec2 at) {
        TouchDown(at);
        TouchUp();
    }
    void KeyDown(engine::Key key) { Feed({.kind = Kind::KeyDown, .key = key}); }
    void KeyUp(engine::Key key) { Feed({.kind = Kind::KeyUp, .key = key}); }
    void Type(std::string text) { Feed({.kind = Kind::Text, .text = std::move(text)}); }
    void LoseFocus() { Feed({Kind::FocusLost}); }
    /// Drags the window's edge, or turns the phone.
    void Resize(glm::ivec2 pixels);
};

}  // namespace stories
