#include "game/ui/widgets/TouchArea.h"

#include "engine/device/Device.h"
#include "game/core/events/UIGamePlay.h"

namespace game {

REGISTER_COMPONENT(TouchArea);

void TouchArea::Frame() {
    if (!touched()) return ReportRelease();
    once = true;
    startPos = Finger().start;
    currentPos = Finger().position;
    Vect = (currentPos - startPos) / Device::ScreenSize() * Vec2(1, -1);
    Vant::Events::UIGamePlay::TouchedArea.Raise(Vect, true);
}

void TouchArea::ReportRelease() {
    if (!std::exchange(once, false)) return;
    Vect = Vec2(0);
    Vant::Events::UIGamePlay::TouchedArea.Raise(Vect, false);
}

}  // namespace game
