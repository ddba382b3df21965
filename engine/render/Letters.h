// The letters of signs, trailers and text in the world: signed distances, so they stay crisp at any size.
#pragma once

#include <string_view>
#include <vector>

#include "engine/render/ImageData.h"

namespace engine {

/// Lengths are in em; x runs to the right and y up from the pen on the base line.
struct Letter {
    Vec2 uv0{0};     // top left in the picture
    Vec2 uv1{0};     // bottom right
    Vec2 offset{0};  // to the bottom left corner
    Vec2 size{0};    // zero for a blank
    float advance = 0;
};

inline constexpr float CapitalHeight = 0.727f;  // em

/// Latin letters with their accents, digits, signs and arrows; a question mark for all others. Safe on any thread.
const Letter& LetterOf(char32_t character);
/// Those of a text in UTF-8.
std::vector<Letter> LettersOf(std::string_view text);
/// One channel; 0.5 is the outline. The shaders have it by themselves.
const ImageData& LetterPicture();

}  // namespace engine
