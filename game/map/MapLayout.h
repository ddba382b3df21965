// Where things lie in the miniature world, and how large they are by the height of its camera.
#pragma once

#include "engine/assets/Assets.h"
#include "engine/render/Camera.h"
#include "game/records/Record.h"

namespace game {

/// Cells are (row, column), and points are in their frame.
namespace MapLayout {

Vec3 IconPosition(glm::ivec2 cell, Vec3 point);
Vec3 LabelPosition(glm::ivec2 cell, Vec3 point);
/// On the route mesh, which holds the whole world at a quarter of its size.
Vec3 ToRouteMesh(glm::ivec2 cell, Vec3 point);
/// A corner of a path on the route mesh as a point of the drawn line.
Vec3 RoutePosition(Vec3 corner);

}  // namespace MapLayout

/// The uniform scales of the templates' roots.
struct MapScales {
    float icon, station, player;
    float pathStart, pathFinish;  // the drop-off marker is scaled like the start
    float cityName, villageName;
    float line;                   // both its width and its multiplier
    Vec2 roadTiling, roadOffset;  // of the road material's picture
    bool overview;                // the main roads only
};

class MapZoom {
public:
    MapZoom();
    MapScales At(float cameraHeight) const;

private:
    Handle<CurveAsset> _animationCurve, _animationCurvePlayer, _animationCurveCityName, _animationCurveVillageCityName;
    Handle<CurveAsset> _curveLineRenderer;
};

/// Keeps the clipping planes of its camera close round the map, from the minimap's height to a thousand times that.
class MapCameraRange final : public Component {
    void FrameEnd() override;
};

}  // namespace game
