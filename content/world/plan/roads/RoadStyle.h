// How a country builds and signs its roads.
#pragma once

#include "content/world/plan/country/Country.h"
#include "content/world/plan/roads/Way.h"

namespace content::world {

struct RoadStyle {
    Divider divider;
    uint32_t highwayBoard, roadBoard;  // the colours of their signs, 0xRRGGBB
    bool american = false;             // yellow diamonds and plates with words, for triangles and discs
    bool noiseWalls = false;
};

/// That of the nearest town's country.
const RoadStyle& RoadStyleAt(const Country& country, Vec3 point);

/// The nearest one.
const Place& SpecialRoadAt(const Country& country, Vec3 point);

/// The model of a sign in the form that it has there.
std::string SignName(const Country& country, Vec3 point, std::string_view sign);

/// Of the lines between the two directions, all over the cell.
uint32_t PartingLineColour(const Country& country);

}  // namespace content::world
