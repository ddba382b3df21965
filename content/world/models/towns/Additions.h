// What those who live in a house have added to it.
#pragma once

#include "content/world/models/Prop.h"

namespace content::world {

/// Where the stairs come out on a flat roof, with a dish on top.
void AddStairHead(Prop& prop, Vec3 foot);
/// A pair of them on a stand, and a boiler above its panel in the sun.
void AddWaterTanks(Prop& prop, Vec3 foot);
/// An air conditioner on the wall.
void AddCooler(Prop& prop, Vec3 foot);
/// A balcony behind panels. Some are glazed.
void AddBalconyBox(Prop& prop, Vec3 foot, float width, Dice& dice);

}  // namespace content::world
