// What those who live in a house have added to it.
#pragma once

#include "content/world/models/Prop.h"

namespace content::world {

/// Where the stairs come out on a flat roof.
void AddStairHead(Prop& prop, Vec3 foot, bool dish);
/// One of them, and a boiler above its panel in the sun.
void AddWaterTanks(Prop& prop, Vec3 foot);
/// An air conditioner on the wall.
void AddCooler(Prop& prop, Vec3 foot);
/// A balcony behind panels.
void AddBalconyBox(Prop& prop, Vec3 foot, float width, Dice& dice);

}  // namespace content::world
