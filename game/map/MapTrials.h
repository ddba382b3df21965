// Two aids for setting up a map's cameras, which a scene may carry.
#pragma once

#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "game/map/MapScrollAndPinch.h"

namespace game {

/// Logs each press in the units of a canvas.
class TestMapZoom final : public Component {
public:
    /// Frames the two ends of the map's route.
    void ZoomOut() const { mapScrollAndPinch->ZoomOut(); }

    Ref<Canvas> canvas;
    Ref<MapScrollAndPinch> mapScrollAndPinch;
    FIELDS(TestMapZoom, canvas, mapScrollAndPinch)

private:
    void Frame() override;
};

/// Holds the camera of the minimap at the origin, and that of the world map in step with it.
class TestMinimap final : public Component {
public:
    void zoom(float increment);

    Ref<Camera> minimapCamera, minimapWorldCamera;
    float zoomOutMin = 30, zoomOutMax = 14000;
    float rightforward = 0, right = 0;  // of the world camera, along x and against z
    FIELDS(TestMinimap, minimapCamera, minimapWorldCamera, zoomOutMin, zoomOutMax, rightforward, right)

private:
    void Started() override;
    void Frame() override;

    float multiplier = 1;  // the minimap's size over the world map's
};

}  // namespace game
