// The small parts of the map's views.
#pragma once

#include "engine/ui/Touchable.h"
#include "engine/ui/Ui.h"
#include "records/Record.h"

namespace game {

/// Turns the fingers on a view into the events UIMenu.TouchMap, TouchMapDown and TouchMapUp.
class MapTouchArea final : public Touchable {
public:
    void PointerDown(const Pointer& pointer) override;
    void PointerUp(const Pointer& pointer) override;
    Drags TakesDrags() const override { return Drags::AtOnce; }
    void Drag(const Pointer& pointer) override;
    bool Wheel(float notches) override;

    std::vector<int> fingers;
};

/// A place's name on a plate, with a tip that points at the place. It is anchored in the middle of its view.
class MapSign final : public Widget {
public:
    /// Point and result count from the middle of the view, y up. The result is what the plate covers.
    Area Show(const std::string& nameKey, Vec2 point, bool above, Vec2 viewSize);

private:
    Ref<Text> placeName;
    Ref<Object> tip;
    float reach = 0;  // from the plate's edge to the place
    FIELDS(MapSign, placeName, tip, reach)
};

/// Has the minimap drawn for as long as its element is in sight.
class MinimapPicture final : public Widget {
    void Enabled() override;
    void Frame() override;
};

}  // namespace game
