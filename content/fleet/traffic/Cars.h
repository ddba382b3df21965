// The other vehicles on the road: cars, a van, a bus and a lorry, each a row of numbers.
#pragma once

#include "content/kit/Kit.h"

namespace content {

// `key` is one of names::TrafficKeys. The origin is the ground below the middle.
Model BuildTrafficVehicle(std::string_view key);
uint32_t UsualPaintOf(std::string_view key);
// With its wheels and in a fixed colour: a load, or parked for good.
Mesh BuildParkedCar(std::string_view key, vec3 paint);

}  // namespace content
