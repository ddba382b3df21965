// Tweens that only screens have. Those of fills stand with Image and Bar, those of opacity with UIGroup.
#pragma once

#include "engine/object/Tween.h"

namespace engine {

class Text;

/// Counts through whole numbers, each written by `write`. Exact at any size.
Tween CountBetween(Text& text, int64_t from, int64_t to, float seconds, std::function<std::string(int64_t)> write);

}  // namespace engine
