#include "engine/assets/Deltas.h"

#include <cmath>

namespace engine {
namespace {

/// Unsigned, so that whatever wraps around on the way in wraps back on the way out.
uint32_t Suggested(const int32_t* values, size_t index, size_t rowLength) {
    if (rowLength == 0 || index < rowLength) return index > 0 ? values[index - 1] : 0;
    const uint32_t above = values[index - rowLength];
    return index % rowLength == 0 ? above : above + values[index - 1] - values[index - rowLength - 1];
}

constexpr uint8_t MoreFollows = 0x80;

}  // namespace

Bytes PackDeltas(std::span<const int32_t> values, size_t rowLength) {
    Bytes bytes;
    for (size_t i = 0; i < values.size(); ++i) {
        const uint32_t delta = values[i] - Suggested(values.data(), i, rowLength);
        uint32_t folded = int32_t(delta) < 0 ? ~(delta << 1) : delta << 1;
        for (; folded >= MoreFollows; folded >>= 7) bytes.push_back(uint8_t(folded) | MoreFollows);
        bytes.push_back(uint8_t(folded));
    }
    return bytes;
}

std::vector<int32_t> UnpackDeltas(ByteSpan bytes, size_t rowLength) {
    std::vector<int32_t> values;
    values.reserve(bytes.size());
    uint32_t folded = 0, shift = 0;
    for (const uint8_t byte : bytes) {
        if (shift > 28) throw InputError("a number in its data is too long");
        folded |= uint32_t(byte & ~MoreFollows) << shift;
        shift += 7;
        if (byte & MoreFollows) continue;
        const uint32_t delta = folded & 1 ? ~(folded >> 1) : folded >> 1;
        values.push_back(int32_t(delta + Suggested(values.data(), values.size(), rowLength)));
        folded = shift = 0;
    }
    if (shift != 0) throw InputError("its data ends too early");
    return values;
}

Bytes PackRounded(std::span<const float> values, float step, size_t rowLength) {
    std::vector<int32_t> steps;
    for (const float value : values) steps.push_back(int32_t(std::lround(value / step)));
    return PackDeltas(steps, rowLength);
}

std::vector<float> UnpackRounded(ByteSpan bytes, float step, size_t rowLength) {
    const std::vector<int32_t> steps = UnpackDeltas(bytes, rowLength);
    std::vector<float> values(steps.size());
    for (size_t i = 0; i < steps.size(); ++i) values[i] = float(steps[i]) * step;
    return values;
}

}  // namespace engine
