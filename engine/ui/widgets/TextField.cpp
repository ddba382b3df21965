#include "engine/ui/widgets/TextField.h"

#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/text/Paragraph.h"
#include "engine/ui/widgets/Text.h"

namespace engine {

REGISTER_COMPONENT(TextField);

namespace {

constexpr float keyboardClearance = 32;  // canvas units

std::string Dots(std::string_view text) {
    std::string dots;
    for (size_t end = text.size(); end > 0; end = PreviousCharacter(text, end)) dots += "•";
    return dots;
}

}  // namespace

void TextField::Created() {
    Control::Created();
    SetSilently(text);
}

void TextField::SetValue(std::string_view value) {
    const std::string before = text;
    SetSilently(value);
    if (text != before) changed.Raise(std::string(text));
}

void TextField::SetSilently(std::string_view value) {
    std::string oneLine(value);
    std::erase_if(oneLine, [](unsigned char letter) { return letter < ' '; });
    text = limit > 0 ? LimitToUnits(oneLine, limit) : oneLine;
    entry->SetText(secret ? Dots(text) : text);
    OwnElement().Set(state::empty, text.empty());
}

void TextField::PointerClick(const Pointer&) {
    if (IsInteractable()) Focus();
}

void TextField::Focus() {
    if (HasFocus()) return;
    if (focused) focused->EndEditing();
    focused = this;
    lastKeyTime = Time::RealNow();
    OwnElement().Set(state::focus);
    Service<Input>().wantsKeyboard = true;
}

void TextField::EndEditing() {
    if (!OwnElement().Has(state::focus)) return;
    focused = nullptr;
    OwnElement().Set(state::focus, false);
    Service<Input>().wantsKeyboard = false;
    Lift(0);
    ended.Raise(std::string(text));
}

void TextField::Frame() {
    KeepCaretInView();
    if (!HasFocus()) return;
    const Input& input = Service<Input>();
    if (input.WasPressed(Key::Enter) || input.WasPressed(Key::Escape) || IsTouchedElsewhere() || !IsInteractable())
        return EndEditing();
    Lift(Service<Device>().keyboardHeight);
    caret->Owner().SetLocalScale(Vec3(std::fmod(Time::RealNow() - lastKeyTime, 1.0) < 0.6));
    TakeKeys();
}

bool TextField::IsTouchedElsewhere() const {
    const PrimaryPointer& pointer = Service<Input>().Pointer();
    if (!pointer.pressedNow) return false;
    const Element* touched = Service<Pointers>().ElementAt(pointer.position);
    return !touched || !touched->Owner().IsOrIsBelow(Owner());
}

void TextField::TakeKeys() {
    const Input& input = Service<Input>();
    const bool erases = input.WasTyped(Key::Backspace);
    if (!erases && input.TypedText().empty()) return;
    lastKeyTime = Time::RealNow();
    SetValue(text.substr(0, erases ? PreviousCharacter(text, text.size()) : text.size()) + input.TypedText());
}

void TextField::KeepCaretInView() {
    const Element* window = line->ParentElement();
    const float beyond = window && HasFocus() ? std::max(line->Size().x - window->Size().x, 0.0f) : 0;
    line->SetShift({line->IsMirrored() ? beyond : -beyond, 0});
}

// The whole screen that holds the field moves up until the keyboard leaves the field in view.
void TextField::Lift(float keyboardPixels) {
    const Canvas* canvas = OwnElement().OwnCanvas();
    Element* screen = &OwnElement();
    while (screen->ParentElement() && screen->ParentElement()->ParentElement()) screen = screen->ParentElement();
    screen->SetShift(Vec2(0));
    if (!canvas || keyboardPixels <= 0) return;
    const float keyboardTop = canvas->FromScreen(Device::ScreenSize() - keyboardPixels).y;
    screen->SetShift({0, std::min(keyboardTop - keyboardClearance - OwnElement().AreaOnCanvas().High().y, 0.0f)});
}

}  // namespace engine
