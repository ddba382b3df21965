#include "engine/ui/widgets/Button.h"

namespace engine {

REGISTER_COMPONENT(Button);

void Button::PointerDown(const Pointer&) {
    ShowPressed(true);
    ReportUse();
}

void Button::PointerClick(const Pointer&) {
    if (IsInteractable()) Click();
}

}  // namespace engine
