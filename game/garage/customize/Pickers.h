// What stands beside a list: the colour picker, and the pills that follow a wheel or the truck's front.
#pragma once

#include "engine/ui/widgets/ColorPicker.h"
#include "engine/ui/widgets/WorldMarker.h"
#include "game/garage/customize/PartRows.h"
#include "game/ui/VantPanel.h"

namespace game {

/// Colours the rim or the tint that was tapped last; until then it takes no touches.
class ColorPickerPanel final : public VantPanel {
public:
    void ResetSelectionButton();

private:
    void Enabled() override;
    void Follow(PartRow& row, const std::string& colorHexCode);
    void OnValueChanged(Color color);

    Ref<ColorPicker> colorPicker;
    Ref<UIGroup> pickerGroup;
    FIELDS(ColorPickerPanel, colorPicker, pickerGroup)

    Ref<PartRow> tempSelectionButton;
    std::string tempColorHexCode;
};

/// Line, cover, hub and nuts of a right wheel. Only lines are made, so the other buttons are greyed.
class RimCanvas3D final : public Component {
    void Enabled() override;
    void Frame() override;
    void Highlight(size_t tab);
    void HangAt(bool front);

    Ref<WorldMarker> marker;
    std::vector<Ref<Button>> tabs;
    std::vector<Ref<Object>> shapes;
    FIELDS(RimCanvas3D, marker, tabs, shapes)

    bool isAtFront = true;
};

/// The five places for a bar. Only bull bars have a list.
class BarCanvas3D final : public VantPanel {
public:
    void SetBarShapesPosition();
    /// None lights up if that is null.
    void Highlight(const Button* chosen) const;

    Ref<Button> barBullButton, barHighButton, barLowButton, barMultiButton, barVisorButton;

private:
    void Enabled() override;

    Ref<WorldMarker> marker;
    Ref<Object> onlyBullText;
    FIELDS(BarCanvas3D, marker, onlyBullText, barBullButton, barHighButton, barLowButton, barMultiButton,
           barVisorButton)
};

}  // namespace game
