#include "engine/ui/widgets/TouchPad.h"

namespace engine {

REGISTER_COMPONENT(TouchPad);

Vec2 TouchPad::Share() const {
    return glm::clamp(OwnElement().FromScreen(finger.position) / glm::max(OwnElement().Size(), 1.0f), 0.0f, 1.0f);
}

void TouchPad::PointerDown(const Pointer& pointer) {
    if (!held) Drag(pointer);
}

void TouchPad::Drag(const Pointer& pointer) {
    if (!IsInteractable()) return;
    const bool holdsOn = held && finger.id == pointer.id;
    const Vec2 start = holdsOn ? finger.start : pointer.position - pointer.movement;
    held = true;
    finger = pointer;
    finger.start = start;
    ShowPressed(true);
    moved.Raise();
}

void TouchPad::PointerUp(const Pointer& pointer) {
    if (!held || pointer.id != finger.id) return;
    held = false;
    ShowPressed(false);
}

}  // namespace engine
