#include "engine/ui/widgets/Slider.h"

namespace engine {

REGISTER_COMPONENT(Slider);

void Slider::Created() {
    Control::Created();
    SetSilently(value);
}

void Slider::SetValue(float wanted) {
    const float before = value;
    SetSilently(wanted);
    if (value != before) changed.Raise(float(value));
}

void Slider::SetSilently(float wanted) {
    if (step > 0) wanted = min + std::round((wanted - min) / step) * step;
    value = std::isnan(wanted) ? min : Clamp(wanted, min, max);

    const Length share = Length::Share(Share());
    if (fill) vertical ? fill->SetHeight(share) : fill->SetWidth(share);
    if (grip) vertical ? grip->SetAnchor({}, Length::Share(1 - Share())) : grip->SetAnchor(share, {});
    moved.Raise();
}

void Slider::PointerDown(const Pointer& pointer) {
    ShowPressed(true);
    Drag(pointer);
}

void Slider::PointerUp(const Pointer&) {
    ShowPressed(false);
    ReportUse();
}

void Slider::Drag(const Pointer& pointer) {
    if (!IsInteractable()) return;
    const Element& track = OwnElement();
    const Vec2 share = track.FromScreen(pointer.position) / glm::max(track.Size(), 1.0f);
    SetValue(Lerp(min, max, vertical ? 1 - share.y : track.IsMirrored() ? 1 - share.x : share.x));
}

}  // namespace engine
