// Sorts a cell's objects into the areas that the game switches on while the player is inside them.
//
// Big areas are the cell's quarters, small ones its explorable squares (map/Squares.h), and an x-small one lies round
// each cluster of small things. Each volume lies wholly inside the one above it, at every quality.
#pragma once

#include "content/world/cells/Zones.h"
#include "content/world/map/Squares.h"

namespace content::world {

class AreaTree {
public:
    enum Kind { Big, Small, XSmall };

    /// Adds "Areas", which holds the volumes, and "Content".
    AreaTree(const Cell& cell, TemplateObject& root);

    /// A copy of a template, in a larger area if none of that kind can hold it. Null outside of the cell.
    /// `radius` is how far from its spot it has an effect.
    TemplateObject* Put(Kind kind, const std::string& key, Spot spot, float radius = 0);
    /// The text of the field gridBigNewAreaList, once all objects have their names.
    std::string Describe() const;

private:
    struct Area {
        std::string name;
        Vec3 middle;
        std::list<Area> inner{};
        std::vector<const TemplateObject*> objects{};
    };

    Area& Open(Kind kind, std::list<Area>& siblings, std::string name, Vec3 middle);
    Area& BigAround(Vec2 point);
    Area* SmallAround(Vec3 point, float radius);
    Area* XSmallAround(Vec3 point, Area& small);

    TemplateObject &volumes, &content;
    std::list<Area> bigAreas;
};

}  // namespace content::world
