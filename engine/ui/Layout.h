// Gives every element its rectangle: widths first, then the heights that follow from them.
#pragma once

#include "engine/ui/Element.h"

namespace engine {

/// Measures are kept until an element asks for layout, so only changed branches cost time.
class Layout {
public:
    explicit Layout(float safeMargin) : safeMargin(safeMargin) {}

    void Arrange(Element& element, const Area& area);

private:
    static constexpr float Unknown = -1;

    float NaturalWidth(Element& element);
    float ContentWidth(Element& element);
    float ContentHeight(Element& element, float width);
    float ChildrenHeight(Element& element, float width);

    /// `room` is the parent's; `fills` takes all of it unless the element has a size of its own.
    float WidthIn(Element& element, float room, bool fills);
    float HeightIn(Element& element, float width, float room, bool fills);
    float Limited(float size, Length least, Length most, float room) const;
    bool IsKnown(Length length, float room) const { return length.set && (length.share == 0 || room != Unknown); }

    void ShareRow(Element& row, float width);
    void ArrangeRow(Element& row, const Area& inner);
    void ArrangeColumn(Element& column, const Area& inner);
    void ArrangeFree(Element& box, const Area& inner);
    /// Returns the height. Without `inner` it only measures.
    float ArrangeGrid(Element& grid, float width, const Area* inner);
    void ArrangeAnchored(Element& parent, Element& child);
    void Place(Element& parent, Element& child, Area area);

    float safeMargin;
};

}  // namespace engine
