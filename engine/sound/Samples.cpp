// Each sample is kept as how far it is from the line through the two before it: all low bytes, then all high ones,
// which are mostly zero.
#include "engine/sound/Samples.h"

namespace engine {
namespace {

int Expected(std::span<const int16_t> samples, size_t index, size_t stride) {
    return index / 2 < stride ? 0 : 2 * samples[index - stride] - samples[index - 2 * stride];
}

}  // namespace

Bytes PackSamples(std::span<const int16_t> samples, int channels) {
    Bytes bytes(2 * samples.size());
    for (size_t i = 0; i < samples.size(); ++i) {
        const auto miss = int16_t(samples[i] - Expected(samples, i, size_t(channels)));
        const int folded = miss < 0 ? -2 * miss - 1 : 2 * miss;
        bytes[i] = uint8_t(folded);
        bytes[samples.size() + i] = uint8_t(folded >> 8);
    }
    return bytes;
}

std::vector<int16_t> UnpackSamples(ByteSpan bytes, int channels) {
    if (bytes.size() % 2 != 0 || channels < 1) throw InputError("its samples are damaged");
    std::vector<int16_t> samples(bytes.size() / 2);
    for (size_t i = 0; i < samples.size(); ++i) {
        const int folded = bytes[i] | bytes[samples.size() + i] << 8;
        const int miss = folded % 2 ? -(folded + 1) / 2 : folded / 2;
        samples[i] = int16_t(miss + Expected(samples, i, size_t(channels)));
    }
    return samples;
}

}  // namespace engine
