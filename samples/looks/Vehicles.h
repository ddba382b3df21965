// Whole trucks and trailers on a view's stage.
#pragma once

#include "content/stills/Vehicles.h"
#include "samples/looks/Looks.h"

namespace samples {

using content::Outfit;

inline Object& PutTruck(LookStage& stage, std::string_view id, Vec3 position, float yaw = 0,
                        const Outfit& outfit = {}) {
    return content::PutTruck(stage.root, id, position, yaw, outfit);
}

inline Object& PutTrailer(LookStage& stage, std::string_view id, Vec3 position, float yaw = 0) {
    return content::PutTrailer(stage.root, id, position, yaw);
}

inline Object& PutTrailerBehind(LookStage& stage, std::string_view id, Object& truck, float bend = 0) {
    return content::PutTrailerBehind(stage.root, id, truck, bend);
}

}  // namespace samples
