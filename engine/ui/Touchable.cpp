#include "engine/ui/Touchable.h"

#include "engine/ui/Pointers.h"

namespace engine {

void Touchable::Disabled() {
    if (Pointers* pointers = ExistingService<Pointers>()) pointers->LetGoOf(*this);
    SwitchedOff();
}

void Control::SetInteractable(bool value) {
    interactable = value;
    OwnElement().Set(state::disabled, !value);
    if (!value) ShowPressed(false);
}

void Control::ReportUse() const {
    if (!silent && IsInteractable()) Service<Pointers>().controlUsed.Raise();
}

}  // namespace engine
