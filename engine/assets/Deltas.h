// A compact form for long lists of whole numbers that change slowly: heights, colours, sorted positions.
#pragma once

#include "engine/assets/Bytes.h"

namespace engine {

/// Writes how far each value is from what those before it suggest, mostly in one byte that packs well. With a row
/// length the values are a grid, and the row above has a say too.
Bytes PackDeltas(std::span<const int32_t> values, size_t rowLength = 0);
/// Throws InputError if the bytes end inside a value.
std::vector<int32_t> UnpackDeltas(ByteSpan bytes, size_t rowLength = 0);

/// The same for numbers that are rounded to multiples of `step`.
Bytes PackRounded(std::span<const float> values, float step, size_t rowLength = 0);
std::vector<float> UnpackRounded(ByteSpan bytes, float step, size_t rowLength = 0);

}  // namespace engine
