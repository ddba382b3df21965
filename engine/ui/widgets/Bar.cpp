#include "engine/ui/widgets/Bar.h"

namespace engine {

REGISTER_COMPONENT(Bar);
REGISTER_COMPONENT(Steps);

void Bar::SetFill(float value) {
    amount = std::isnan(value) ? 0 : Clamp01(value);
    if (fill) fill->SetWidth(Length::Share(amount));
    OwnElement().Set(state::low, amount < lowBelow);
}

Tween Bar::FillTo(float value, float seconds) {
    return Animate(
               *this, "fill", [this] { return amount; }, [this](float now) { SetFill(now); }, value, seconds)
        .Replace();
}

void Steps::SetLit(int count) {
    lit = count;
    for (int i = 0; i < Owner().ChildCount(); ++i) Owner().Child(i)->GetOrAdd<Element>().Set(state::on, i < count);
}

void Steps::Set(int count, int total) {
    SetLit(count);
    for (int i = 0; i < Owner().ChildCount(); ++i) Owner().Child(i)->SetActive(i < total);
}

}  // namespace engine
