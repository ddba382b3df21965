// A picture as plain bytes: what recipes write, packs hold, and a Texture shows. Needs neither engine nor graphics.
#pragma once

#include <functional>
#include <optional>
#include <span>
#include <vector>

#include "engine/object/Maths.h"

namespace engine {

class ByteWriter;

/// Rows run from the top, and so does v: uv (0, 0) is the top left corner. Colours are sRGB with straight alpha.
struct ImageData {
    static constexpr std::string_view assetType = "texture";

    ImageData() = default;
    /// All zero.
    ImageData(int width, int height, int channels = 4);

    /// Channels are 0..1. Those that the picture lacks are ignored, and read as (0, 0, 0, 1).
    void Set(int x, int y, Vec4 value);
    Vec4 At(int x, int y) const;
    Vec4 Average() const;
    /// Half as wide and half as high.
    ImageData Halved() const;

    /// Sets every pixel from the uv of its middle, on all cores.
    void Paint(const std::function<Vec4(Vec2 uv)>& valueAt);

    std::vector<uint8_t> Encode() const;
    void Encode(ByteWriter& writer) const;
    /// Empty if the bytes are damaged.
    static std::optional<ImageData> Decode(std::span<const uint8_t> bytes);

    int width = 0;
    int height = 0;
    int channels = 4;  // 1 to 4
    bool repeats = false;
    int mipLevels = 16;  // at most so many, the picture itself included
    bool lossy = false;  // for photographs: baked six times as small, and without alpha
    std::vector<uint8_t> bytes;
};

}  // namespace engine
