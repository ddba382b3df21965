// Paints an element and all below it, lowest first.
#pragma once

#include "engine/ui/Element.h"
#include "engine/ui/draw/Brush.h"

namespace engine {

class TreePainter {
public:
    explicit TreePainter(Brush& brush) : brush(brush) {}

    void PaintRoot(Element& root);

    static Contour ShapeOf(const Element& element, const LookStyle& look);

private:
    void PaintChild(Element& element);
    void Paint(Element& element);
    void PaintBox(const Element& element, const LookStyle& look, Color textColor, float opacity);

    Brush& brush;
};

}  // namespace engine
