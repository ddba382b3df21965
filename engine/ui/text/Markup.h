// Splits a text at its tags: <b>, <color=#RRGGBB> and <size=80%>, each with its closing form.
#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "engine/object/Maths.h"

namespace engine {

struct Emphasis {
    std::optional<Color> color;
    float scale = 1;
    bool bold = false;
};

struct MarkupSpan {
    std::string_view text;
    Emphasis emphasis;
};

/// Whatever is no known tag stays text. `<size=40>` is measured against `fontSize`.
std::vector<MarkupSpan> ParseMarkup(std::string_view text, float fontSize);

}  // namespace engine
