#include "stories/Inspection.h"

namespace stories {

using namespace engine;

namespace {

constexpr float SmallestTarget = 88;  // canvas units
constexpr float SmallestFont = 24;

bool IsClipped(const Element& element) {
    const Element* outer = element.ParentElement();
    return outer && (outer->CurrentStyle().look.clip || IsClipped(*outer));
}

/// A bar that has slid away as a whole isn't in sight.
bool SticksOut(const Element& element, Inspecting inspecting) {
    const Area screen = Area{{0, 0}, element.OwnCanvas()->OwnElement().Size()}.Grown(1);
    const Area area = element.AreaOnCanvas();
    const bool hasSlidAway = inspecting == Inspecting::WhatIsInSight && area.Within(screen).IsEmpty();
    return !IsClipped(element) && !hasSlidAway && !(screen.Contains(area.low) && screen.Contains(area.High()));
}

/// "{NUMBER}" was to be filled in.
bool HasGap(std::string_view text) {
    const size_t open = text.find('{');
    return open + 1 < text.size() && std::isupper(uint8_t(text[open + 1])) && text.find('}', open) != text.npos;
}

struct Contents {
    bool isSaid = false, isPictured = false, hasText = false;
};

void AddContents(Element& element, Contents& contents) {
    if (!element.CurrentStyle().box.visible) return;
    const Text* text = element.Owner().Get<Text>();
    contents.hasText |= text != nullptr;
    contents.isSaid |= text && text->ShownText().find_first_not_of(' ') != std::string::npos;
    contents.isPictured |= element.Owner().Get<Image>() || element.Owner().Get<Icon>();
    for (Element* child : element.Children()) AddContents(*child, contents);
}

/// A drawn button that was to be told by its words, and has none.
bool IsBlank(Element& control) {
    if (control.CurrentStyle().look.background.kind == BoxFill::Kind::None) return false;
    Contents contents;
    AddContents(control, contents);
    return contents.hasText && !contents.isSaid && !contents.isPictured;
}

void Inspect(Element& element, Inspecting inspecting, std::vector<std::string>& faults) {
    const Style& style = element.CurrentStyle();
    if (!style.box.visible || (inspecting == Inspecting::WhatIsInSight && !element.IsInSight())) return;
    const Object& object = element.Owner();
    const auto note = [&](std::string_view fault) { faults.push_back(Concat(object.Path(), " ", fault)); };

    Text* text = object.Get<Text>();
    const bool isControl = object.Get<Control>();
    const float reach = std::min(element.Size().x, element.Size().y) + 2 * style.look.touchMargin;
    if (text && text->IsCut()) note(Concat("cuts \"", text->ShownText(), "\""));
    if (text && style.text.size < SmallestFont) note("is too small to read");
    if (text && HasGap(text->ShownText())) note(Concat("has a gap: \"", text->ShownText(), "\""));
    if (inspecting == Inspecting::WhatIsInSight && object.Get<Button>() && IsBlank(element)) note("is blank");
    if (isControl && reach < SmallestTarget - 0.5f) note("is too small for a finger");
    if ((text || isControl) && SticksOut(element, inspecting)) note("sticks out of the screen");
    for (Element* child : element.Children()) Inspect(*child, inspecting, faults);
}

}  // namespace

std::vector<std::string> LayoutFaults(Element& screen, Inspecting inspecting) {
    std::vector<std::string> faults;
    if (screen.OwnCanvas()->PixelsPerUnit() > 0) Inspect(screen, inspecting, faults);
    return faults;
}

}  // namespace stories
