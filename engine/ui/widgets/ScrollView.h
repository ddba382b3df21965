// A window on content that is larger than it: drags, glides on, and springs back at the ends.
#pragma once

#include "engine/ui/Touchable.h"

namespace engine {

/// Its thumb may stand beside it, and has the state :on where there is more than shows, :moving while the content
/// moves.
class ScrollView : public Touchable {
public:
    /// How far the content has been scrolled from its start, in canvas units.
    Vec2 Offset() const { return offset; }
    /// Stops it there, also beyond the ends.
    void SetOffset(Vec2 value);
    /// The largest offset.
    Vec2 Range() const;

    /// 1 is the top, 0 the bottom. Setting lays out first, so it may follow a fill at once.
    float VerticalPosition() const;
    void SetVerticalPosition(float position);
    /// Puts an element of the content into the middle, as far as the ends allow.
    void ScrollTo(Element& element);
    /// Glides just as far as it takes to see all of the element. While nobody sees the view, it is a ScrollTo.
    void Reveal(Element& element);

    /// Its rows fade out where there is more of them; an end of the list is seen whole.
    Sides Fade() const;

    Element* Thumb() const { return thumb.Get(); }

    Ref<Element> content;
    bool horizontal = false;
    bool vertical = true;

    bool TakesPresses() const override { return false; }
    Drags TakesDrags() const override;
    bool Catches() override;
    void BeginDrag(const Pointer& pointer) override;
    void Drag(const Pointer& pointer) override;
    void EndDrag(const Pointer& pointer) override;
    bool Wheel(float notches) override;

protected:
    void Frame() override;
    bool IsDragged() const { return dragged; }
    /// From the directions of the screen to those of the offset; zero where it does not scroll.
    Vec2 Axes() const;

private:
    void Glide(float seconds);
    void Coast(int axis, float range, float seconds);
    void Show();
    Vec2 FadeDepth() const;
    void ShowThumb();

    Ref<Element> thumb;
    FIELDS(ScrollView, content, thumb, horizontal, vertical)

    Vec2 offset{0};
    Vec2 velocity{0};
    std::optional<Vec2> goal;  // the offset that it glides to by itself
    Vec2 offsetAtGrab{0};
    Vec2 grabbed{0};
    Vec2 offsetLastFrame{0};
    bool dragged = false;
};

}  // namespace engine
