// The parts that fit every truck. `number` is the one that ends the item's id; an unknown one throws.
#pragma once

#include "content/kit/Kit.h"

namespace content {

// Its origin lies on the front of the bumper, half a metre over the ground.
Mesh BuildBullBar(int number);

// Those that stand have their origin at the foot, those that hang at the top. The driver is towards -z.
Mesh BuildConsoleAccessory(int number);
Mesh BuildWindowAccessory(int number);
Mesh BuildLeftWindowAccessory(int number);
Mesh BuildWindshieldAccessory(int number);
Model BuildFanAccessory(int number);  // its children turn about their z
Mesh BuildEmojiAccessory(int number);

Mesh BuildHorn(int number);  // only ever seen in its picture

// Linear light at a place of TruckLayout::WrapPaint.
vec3 VinylColor(int number, vec2 uv);

}  // namespace content
