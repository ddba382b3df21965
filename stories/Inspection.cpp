#include "stories/Inspection.h"

namespace stories {

using namespace engine;

namespace {

constexpr float smallestTarget = 88;  // canvas units
constexpr float smallestFont = 24;

bool IsClipped(const Element& element) {
    const Element* outer = element.ParentElement();
    return outer && (outer->CurrentStyle().look.clip || IsClipped(*outer));
}

bool SticksOut(const Element& element) {
    const Area screen = Area{{0, 0}, element.OwnCanvas()->OwnElement().Size()}.Grown(1);
    const Area area = element.AreaOnCanvas();
    return !IsClipped(element) && !(screen.Contains(area.low) && screen.Contains(area.High()));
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
    if (text && style.text.size < smallestFont) note("is too small to read");
    if (isControl && reach < smallestTarget - 0.5f) note("is too small for a finger");
    if ((text || isControl) && SticksOut(element)) note("sticks out of the screen");
    for (Element* child : element.Children()) Inspect(*child, inspecting, faults);
}

}  // namespace

std::vector<std::string> LayoutFaults(Element& screen, Inspecting inspecting) {
    std::vector<std::string> faults;
    if (screen.OwnCanvas()->PixelsPerUnit() > 0) Inspect(screen, inspecting, faults);
    return faults;
}

}  // namespace stories
