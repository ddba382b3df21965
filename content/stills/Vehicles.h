// Whole trucks and trailers that stand still for a picture.
#pragma once

#include "engine/object/Object.h"

namespace content {

using namespace engine;

// A template, at once. Throws if there is none of that key.
Object& Put(Object& parent, std::string_view key, Vec3 position = {}, float yaw = 0);

struct Outfit {
    int rims = 0;
    float lamps = 0;  // 0 off, 1 on; above a half they light the road
    float steering = 0;
    const char* bodyKit = nullptr;
    const char* bullBar = nullptr;
    const char* yellowLight = nullptr;
    const char* vinyl = nullptr;
};

// `position` is the ground below the front axle.
Object& PutTruck(Object& stage, std::string_view id, Vec3 position, float yaw = 0, const Outfit& outfit = {});
// `position` is the ground below the king pin.
Object& PutTrailer(Object& stage, std::string_view id, Vec3 position, float yaw = 0);
// Couples it to the truck, bent by so many degrees.
Object& PutTrailerBehind(Object& stage, std::string_view id, Object& truck, float bend = 0);

}  // namespace content
