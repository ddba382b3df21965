// Where things lie in the miniature world, and how large they are by the height of its camera.
#pragma once

#include "engine/assets/Assets.h"
#include "records/Values.h"

namespace game {

/// Cells are (row, column), and points are in their frame.
namespace MapLayout {

inline glm::ivec2 Cell(const SerializeVector2Int& stored) { return {stored.X, stored.Y}; }

Vec3 IconPosition(glm::ivec2 cell, Vec3 point);
Vec3 LabelPosition(glm::ivec2 cell, Vec3 point);
/// On the route mesh, which holds the whole world at a quarter of its size.
Vec3 ToRouteMesh(glm::ivec2 cell, Vec3 point);
Vec3 FromRouteMesh(glm::ivec2 cell, Vec3 corner);
/// The route mesh with cell 3.3 at its origin.
Vec3 AroundTheThirdCell(Vec3 corner);
/// A corner of a path on the route mesh as a point of the drawn line.
Vec3 RoutePosition(Vec3 corner);
/// A place at or near `home` where a disc touches none of the others, each a middle and a radius.
Vec3 ClearOf(std::span<const std::pair<Vec3, float>> discs, Vec3 home, float radius);

}  // namespace MapLayout

/// The uniform scales of the templates' roots.
struct MapScales {
    float icon, station, player;
    float pathStart, pathFinish;  // the drop-off marker is scaled like the start
    float cityName, villageName, specialRoadName;
    float line;  // both its width and its multiplier
    float dash;  // with its gap, of the lane line in the route
    float lockButton;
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

}  // namespace game
