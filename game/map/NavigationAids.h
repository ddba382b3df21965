// Small components with which a scene can show or hand on a way.
#pragma once

#include "engine/render/effects/Lines.h"
#include "engine/ui/widgets/Text.h"
#include "game/records/Record.h"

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

}  // namespace game
