// Blends two gradients into a new one. The sky's own blend, Gradient::Blend, does so in place.
#pragma once

#include "engine/object/Curve.h"
#include "records/Record.h"

namespace game::VantGradient {

using engine::Gradient;

// The result has a colour key and an alpha key at each time that counts. `t` is kept within 0..1.

/// At the times of all keys of both.
Gradient Lerp(const Gradient& a, const Gradient& b, float t);
/// Of their colour keys alone.
Gradient LerpNoAlpha(const Gradient& a, const Gradient& b, float t);
/// Of their alpha keys alone.
Gradient LerpNoColor(const Gradient& a, const Gradient& b, float t);

}  // namespace game::VantGradient
