// What an element shows inside its box: a text, a picture, an icon. One for each element.
#pragma once

#include "engine/ui/Element.h"

namespace engine {

class Brush;

class Graphic : public Widget {
public:
    /// The room it would like, without the element's padding.
    virtual float NaturalWidth() { return 0; }
    virtual float HeightFor(float width) { return 0; }

    /// `textColor` is the style's, or one on the way to it.
    virtual void Paint(Brush& brush, const Area& content, Color textColor) = 0;
};

}  // namespace engine
