// A colour chosen by hue, strength and brightness.
#pragma once

#include "engine/ui/widgets/Slider.h"
#include "engine/ui/widgets/TouchPad.h"

namespace engine {

class ColorPicker : public Widget {
public:
    /// Raises `changed` unless the colour is the same in 8 bits, so a listener may set it back.
    void SetColor(Color value);
    void SetSilently(Color value);

    WidgetEvent<Color> changed{"changed"};

private:
    void Created() override { SetSilently(color); }
    void Enabled() override;
    void PickShade();
    void Pick();
    void Show();

    Ref<TouchPad> shades;  // strength to the right, brightness upwards; its text colour is the pure hue
    Ref<Element> marker;   // its text colour is the chosen one
    Ref<Slider> hue;
    Color color;
    FIELDS(ColorPicker, shades, marker, hue, color)

    float strength = 0;
    float brightness = 1;
};

}  // namespace engine
