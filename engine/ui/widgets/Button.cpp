#include "engine/ui/widgets/Button.h"

namespace engine {

REGISTER_COMPONENT(Button);
REGISTER_COMPONENT(Looks);

void Button::PointerDown(const Pointer&) {
    ShowPressed(true);
    ReportUse();
}

void Button::PointerClick(const Pointer&) {
    if (IsInteractable()) Click();
}

void Looks::SetIndex(int value) {
    index = value >= 0 && value < int(looks.size()) ? value : 0;
    for (int i = 0; i < int(looks.size()); ++i)
        if (looks[i]) looks[i]->SetActive(i == index);
}

}  // namespace engine
