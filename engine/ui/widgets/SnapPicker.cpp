#include "engine/ui/widgets/SnapPicker.h"

namespace engine {

REGISTER_COMPONENT(SnapPicker);

void SnapPicker::Enabled() {
    if (prevButton) Listen<&SnapPicker::Previous>(prevButton->onClick);
    if (nextButton) Listen<&SnapPicker::Next>(nextButton->onClick);
}

int SnapPicker::NearestPage() const {
    if (PageCount() == 0 || PageLength() <= 0) return page;
    return Clamped(int(std::ceil(Offset()[Axis()] / PageLength() - 0.5f)));
}

void SnapPicker::SetPage(int index) {
    OwnElement().LayoutNow();
    SizePages();
    OwnElement().LayoutNow();
    page = Clamped(index);
    gliding = false;
    SetOffset(OffsetOf(page));
    MarkNearestPage();
    pageChanged.Raise(int(page));
}

void SnapPicker::GlideTo(int index) {
    page = Clamped(index);
    gliding = true;
    pageChanged.Raise(int(page));
}

void SnapPicker::BeginDrag(const Pointer& pointer) {
    ScrollView::BeginDrag(pointer);
    gliding = false;
    swipeStart = Time::RealNow();
    offsetAtSwipe = Offset()[Axis()];
}

void SnapPicker::EndDrag(const Pointer& pointer) {
    ScrollView::EndDrag(pointer);
    const float way = Offset()[Axis()] - offsetAtSwipe;
    const bool fast = Time::RealNow() - swipeStart < fastSwipeThresholdTime &&
                      std::abs(way) > fastSwipeThresholdDistance && std::abs(way) < PageLength();
    GlideTo(!fast ? NearestPage() : way > 0 ? page + 1 : page - 1);
}

bool SnapPicker::Wheel(float notches) {
    notches > 0 ? Previous() : Next();
    return true;
}

void SnapPicker::Frame() {
    SizePages();
    if (gliding) {
        SetOffset(Lerp(Offset(), OffsetOf(page), decelerationRate * Time::RealDelta()));
        const Vec2 rest = OffsetOf(page) - Offset();
        gliding = glm::dot(rest, rest) >= 0.25f;
    }
    if (!gliding && !IsDragged()) SetOffset(OffsetOf(page));
    MarkNearestPage();
}

Vec2 SnapPicker::OffsetOf(int index) const {
    Vec2 offset(0);
    offset[Axis()] = float(index) * PageLength();
    return offset;
}

void SnapPicker::SizePages() {
    if (!content) return;
    const Length length = Length::Units(PageLength());
    for (Element* child : content->Children()) Axis() == 0 ? child->SetWidth(length) : child->SetHeight(length);
}

void SnapPicker::MarkNearestPage() {
    if (!pageIcons) return;
    const std::span<Element* const> icons = pageIcons->Children();
    for (int i = 0; i < int(icons.size()); ++i)
        icons[i]->Set(state::on, int(icons.size()) == PageCount() && i == NearestPage());
}

}  // namespace engine
