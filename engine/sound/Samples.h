// The baked form of plain samples: nothing is lost, and it packs much better than the samples themselves.
#pragma once

#include "engine/assets/Bytes.h"

namespace engine {

/// The channels take turns in `samples`.
Bytes PackSamples(std::span<const int16_t> samples, int channels = 1);
/// Throws InputError if they cannot be samples.
std::vector<int16_t> UnpackSamples(ByteSpan bytes, int channels = 1);

}  // namespace engine
