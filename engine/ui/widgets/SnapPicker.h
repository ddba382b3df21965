// A scroll view of pages, one in view at a time, that comes to rest on a whole page.
#pragma once

#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/ScrollView.h"

namespace engine {

/// The active children of the content are the pages; each is made as large as the view.
class SnapPicker : public ScrollView {
public:
    int Page() const { return page; }
    int PageCount() const { return content ? int(content->Children().size()) : 0; }
    int NearestPage() const;

    /// Clamps, jumps, reports.
    void SetPage(int index);
    /// Clamps and reports before it moves.
    void GlideTo(int index);
    void Next() { GlideTo(page + 1); }
    void Previous() { GlideTo(page - 1); }
    bool IsGliding() const { return gliding; }

    WidgetEvent<int> pageChanged{"pageChanged"};

    float fastSwipeThresholdTime = 0.3f;  // real seconds
    float fastSwipeThresholdDistance = 100;
    float decelerationRate = 10;  // share of the remaining way in a second

    void BeginDrag(const Pointer& pointer) override;
    void EndDrag(const Pointer& pointer) override;
    bool Wheel(float notches) override;

protected:
    void Enabled() override;
    void Frame() override;

private:
    int Axis() const { return horizontal || !vertical ? 0 : 1; }
    float PageLength() const { return OwnElement().Size()[Axis()]; }
    Vec2 OffsetOf(int index) const;
    int Clamped(int index) const { return std::clamp(index, 0, std::max(PageCount() - 1, 0)); }
    void SizePages();
    void MarkNearestPage();

    Ref<Button> prevButton;
    Ref<Button> nextButton;
    Ref<Element> pageIcons;  // its children get :on, if there are as many as pages
    MORE_FIELDS(SnapPicker, ScrollView, fastSwipeThresholdTime, fastSwipeThresholdDistance, decelerationRate,
                prevButton, nextButton, pageIcons)

    int page = 0;
    bool gliding = false;
    double swipeStart = 0;
    float offsetAtSwipe = 0;
};

}  // namespace engine
