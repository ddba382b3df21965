// Small components with which a scene's author can show a way, hand it on, name things for a map, or set up a map's
// cameras.
#pragma once

#include "engine/render/Camera.h"
#include "engine/render/Texture.h"
#include "engine/render/effects/Lines.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/widgets/Text.h"
#include "game/map/MapScrollAndPinch.h"
#include "records/Record.h"

namespace game {

/// Floats over a vehicle and points at a target.
class NavArrow final : public Component {
public:
    Ref<Object> target, carTransform;
    Vec3 above{0, 2, 0};
    FIELDS(NavArrow, target, carTransform, above)

private:
    void FrameEnd() override;
};

/// One for the run: ServiceLocator<NavigationService>.
struct NavigationService {
    void Subscribe(std::vector<Vec3> points) { Points = std::move(points); }

    std::vector<Vec3> Points;
};

/// Hands the points that its line has at its creation to the NavigationService.
class NavigationItem final : public Component {
public:
    Ref<LineRenderer> _lineRenderer;
    FIELDS(NavigationItem, _lineRenderer)

private:
    void Created() override;
};

/// What a tool for measuring between two places keeps in its scene.
class KMFinder final : public Component {
public:
    Ref<Text> KM;
    Ref<Object> selectedObj;
    int FromValue = 0, ToValue = 0;
    FIELDS(KMFinder, KM, selectedObj, FromValue, ToValue)
};

/// One for the run: ServiceLocator<MapItemTracker>.
class MapItemTracker {
public:
    void Subscribe(Object& item, Handle<Texture> picture);
    void UnSubscribe(const Object& item);

    std::vector<std::pair<Ref<Object>, Handle<Texture>>> StaticMapItems;
};

struct IMapItem {
    virtual void Subscribe(MapItemTracker& tracker) = 0;

protected:
    ~IMapItem() = default;
};

class MapItemComponent final : public Component, public IMapItem {
public:
    void Subscribe(MapItemTracker& tracker) override { tracker.Subscribe(Owner(), _imgMapTexture); }

    Handle<Texture> _imgMapTexture;
    FIELDS(MapItemComponent, _imgMapTexture)

private:
    void Created() override;
};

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
