// The game's miniature world before a camera of one's own, without a player or a screen.
#pragma once

#include "content/world/Records.h"
#include "game/map/LineRendererPositionChanger.h"
#include "game/map/MapWorld.h"

namespace samples {

using namespace engine;

class MapBoard {
public:
    /// Turns the camera into the map's.
    MapBoard(Object& parent, Camera& camera);

    /// Of the first point of one of a place's lists.
    static Vec3 OnRouteMesh(std::string_view id, const std::string& list);

    /// Takes the corners of a path on the route mesh.
    void ShowRoute(std::span<const Vec3> corners);
    /// Straight down from there, with the heading at the top.
    void LookFrom(Vec3 eye, float heading = 0);

    game::MapWorld& world;

private:
    Camera& camera;
    game::LineRendererPositionChanger& line;
};

}  // namespace samples
