#include "engine/ui/widgets/ColorPicker.h"

namespace engine {

REGISTER_COMPONENT(ColorPicker);

namespace {

Color FromHue(float hue, float strength, float brightness) {
    const Vec3 pure =
        glm::clamp(glm::abs(glm::fract(hue + Vec3(1, 2.0f / 3, 1.0f / 3)) * 6.0f - 3.0f) - 1.0f, 0.0f, 1.0f);
    return Color::Of({glm::mix(Vec3(1), pure, strength) * brightness, 1});
}

float HueOf(Color color, float highest, float span) {
    const float sixths = highest == color.r   ? (color.g - color.b) / span
                         : highest == color.g ? 2 + (color.b - color.r) / span
                                              : 4 + (color.r - color.g) / span;
    return Repeat(sixths / 6, 1);
}

bool SameInEightBits(Color a, Color b) { return glm::round(a.Rgba() * 255.0f) == glm::round(b.Rgba() * 255.0f); }

}  // namespace

void ColorPicker::Enabled() {
    Listen<&ColorPicker::PickShade>(shades->moved);
    Listen<&ColorPicker::Pick>(hue->changed);
}

void ColorPicker::SetColor(Color value) {
    if (SameInEightBits(value, color)) return;
    SetSilently(value);
    changed.Raise(value);
}

// Greys say nothing of the hue, and black nothing of the strength: those stay as they are.
void ColorPicker::SetSilently(Color value) {
    color = value;
    brightness = std::max({color.r, color.g, color.b});
    const float span = brightness - std::min({color.r, color.g, color.b});
    if (brightness > 0) strength = span / brightness;
    if (span > 0) hue->SetSilently(HueOf(color, brightness, span));
    Show();
}

void ColorPicker::PickShade() {
    strength = shades->Share().x;
    brightness = 1 - shades->Share().y;
    Pick();
}

void ColorPicker::Pick() {
    const Color before = std::exchange(color, FromHue(hue->Value(), strength, brightness));
    Show();
    if (!SameInEightBits(before, color)) changed.Raise(Color(color));
}

void ColorPicker::Show() {
    shades->OwnElement().SetColor(FromHue(hue->Value(), 1, 1));
    marker->SetColor(color);
    marker->SetAnchor(Length::Share(strength), Length::Share(1 - brightness));
}

}  // namespace engine
