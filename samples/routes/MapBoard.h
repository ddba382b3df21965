// The miniature world with all its labels and icons, put there and scaled by the rules of the game's map.
#pragma once

#include "content/world/Records.h"
#include "engine/render/effects/Lines.h"
#include "game/map/MapLayout.h"

namespace samples {

using namespace engine;

class MapBoard {
public:
    /// Turns the camera into the map's.
    MapBoard(Object& parent, Camera& camera);

    static const content::world::PlacePoints& PlaceNamed(std::string_view id);
    /// Of the first point of one of a place's lists.
    static Vec3 OnRouteMesh(std::string_view id, const std::string& list);

    /// "map/<name>", which follows one of the scales from now on.
    Object& Put(std::string_view name, Vec3 position, float game::MapScales::* scale);
    /// Takes the corners of a path on the route mesh.
    void ShowRoute(std::span<const Vec3> corners);
    void ShowServices();
    void ShowStations(std::string_view office);
    /// Straight down from there, with the heading at the top.
    void LookFrom(Vec3 eye, float heading = 0);

    Object& root;

private:
    void AddLabel(const content::world::PlacePoints& place);

    Camera& camera;
    Object& land;
    LineRenderer& line;
    game::MapZoom zoom;
    std::vector<std::pair<Object*, float game::MapScales::*>> scaled;
    Object &start, &finish;
};

}  // namespace samples
