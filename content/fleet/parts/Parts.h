// The parts that fit every truck. `number` is the one that ends the item's id; an unknown one throws.
#pragma once

#include "content/kit/Kit.h"

namespace content {

// Its origin lies on the front of the bumper, half a metre over the ground.
Mesh BuildBullBar(int number);

// Those that stand have their origin at the foot, those that hang at the top. The driver is towards -z. What moves is a
// child: "blades" turn about their z, the "head" of a dog and a "face" on its spring nod about their origin.
Model BuildConsoleAccessory(int number);
Model BuildWindowAccessory(int number);
Model BuildLeftWindowAccessory(int number);
Model BuildWindshieldAccessory(int number);
Model BuildFanAccessory(int number);
Model BuildEmojiAccessory(int number);

Mesh BuildHorn(int number);  // only ever seen in its picture

// Linear light at a place of TruckLayout::WrapPaint.
vec3 VinylColor(int number, vec2 uv);

}  // namespace content
