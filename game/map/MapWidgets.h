// The small parts of the map's views.
#pragma once

#include "engine/ui/Touchable.h"
#include "engine/ui/Ui.h"
#include "game/map/StopsAhead.h"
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

/// A plate with a tip that points at a place. It is anchored in the middle of its view.
class MapSign : public Widget {
public:
    /// Point and result count from the middle of the view, y up. The result is what the plate covers.
    Area PointAt(Vec2 point, bool above, Vec2 viewSize);

private:
    Ref<Object> tip;
    float reach = 0;  // from the plate's edge to the place
    FIELDS(MapSign, tip, reach)
};

class PlaceSign final : public MapSign {
public:
    void Name(const std::string& nameKey);

private:
    Ref<Text> placeName;
    MORE_FIELDS(PlaceSign, MapSign, placeName)
};

/// Tells which of the driver's needs are met there, and how far it is.
class StopSign final : public MapSign {
public:
    void Tell(const StopAhead& stop);

private:
    std::vector<Ref<Object>> needSymbols;  // in the order of DriverNeed
    Ref<Text> stopDistance;
    MORE_FIELDS(StopSign, MapSign, needSymbols, stopDistance)
};

/// Has the minimap drawn for as long as its element is in sight.
class MinimapPicture final : public Widget {
    void Enabled() override;
    void Frame() override;
};

}  // namespace game
