// Pictures that were composed for a display of 16:9.
#pragma once

#include <algorithm>

#include "engine/assets/Texts.h"
#include "engine/object/Maths.h"
#include "engine/object/Routine.h"
#include "engine/render/Camera.h"

namespace game {

/// In degrees, for a display of this aspect: a narrower one shows more above and below, not less at the sides.
inline float FieldOfViewKeepingSides(float composed, float aspect) {
    constexpr float ComposedAspect = 16.f / 9;
    const float narrowness = std::max(1.f, ComposedAspect / aspect);
    return 2 * engine::Degrees(std::atan(std::tan(engine::Radians(composed / 2)) * narrowness));
}

/// The same for as long as the camera is there, whatever shape its picture takes meanwhile.
inline engine::Routine KeepSides(engine::Camera& camera) {
    for (const float composed = camera.fieldOfView;; co_await engine::NextFrame())
        camera.fieldOfView = FieldOfViewKeepingSides(composed, camera.Aspect());
}

/// A view that leaves room for a panel beside what it shows. In a language from right to left the panel lies at the
/// other side, and the eye turns until that does, too.
inline engine::Quat BesidePanel(engine::Vec3 eye, engine::Quat view, engine::Vec3 shown) {
    if (!engine::Service<engine::Texts>().IsRightToLeft()) return view;
    const engine::Vec3 seen = glm::inverse(view) * (shown - eye);
    return engine::Euler(0, 2 * engine::Degrees(std::atan2(seen.x, seen.z)), 0) * view;
}

}  // namespace game
