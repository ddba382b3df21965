// Pictures that were composed for a display of 16:9.
#pragma once

#include <algorithm>

#include "engine/object/Maths.h"

namespace game {

/// In degrees, for a display of this aspect: a narrower one shows more above and below, not less at the sides.
inline float FieldOfViewKeepingSides(float composed, float aspect) {
    constexpr float ComposedAspect = 16.f / 9;
    const float narrowness = std::max(1.f, ComposedAspect / aspect);
    return 2 * engine::Degrees(std::atan(std::tan(engine::Radians(composed / 2)) * narrowness));
}

}  // namespace game
