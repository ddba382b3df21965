// The free part of the screen, on which a finger turns the camera.
#pragma once

#include "engine/ui/widgets/TouchPad.h"

namespace game {

using namespace engine;

/// Raises UIGamePlay.TouchedArea in every frame of a touch, and once after it.
class TouchArea : public TouchPad {
public:
    bool touched() const { return IsHeld(); }

    Vec2 startPos{0};
    Vec2 currentPos{0};
    Vec2 Vect{0};  // from where the touch began, in shares of the screen, y up

private:
    void Frame() override;
    void SwitchedOff() override { ReportRelease(); }
    void ReportRelease();

    bool once = true;
};

}  // namespace game
