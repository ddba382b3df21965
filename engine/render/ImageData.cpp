#include "engine/render/ImageData.h"

#include "engine/assets/Bytes.h"
#include "engine/object/Jobs.h"

namespace engine {
namespace {

struct Header {
    int32_t width, height, channels, repeats, mipLevels;
};

constexpr int LargestSide = 16384;

}  // namespace

ImageData::ImageData(int width, int height, int channels)
    : width(width), height(height), channels(channels), bytes(size_t(width) * height * channels) {}

void ImageData::Set(int x, int y, Vec4 value) {
    uint8_t* pixel = &bytes[(size_t(y) * width + x) * channels];
    for (int i = 0; i < channels; ++i) pixel[i] = uint8_t(Clamp01(value[i]) * 255 + 0.5f);
}

Vec4 ImageData::At(int x, int y) const {
    const uint8_t* pixel = &bytes[(size_t(y) * width + x) * channels];
    Vec4 value(0, 0, 0, 1);
    for (int i = 0; i < channels; ++i) value[i] = float(pixel[i]) / 255;
    return value;
}

Vec4 ImageData::Average() const {
    glm::dvec4 sum(0);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) sum += At(x, y);
    return sum / std::max(1.0, double(width) * height);
}

ImageData ImageData::Halved() const {
    ImageData half(std::max(1, width / 2), std::max(1, height / 2), channels);
    half.repeats = repeats;
    half.mipLevels = std::max(1, mipLevels - 1);
    for (int y = 0; y < half.height; ++y) {
        for (int x = 0; x < half.width; ++x) {
            const int right = std::min(2 * x + 1, width - 1);
            const int below = std::min(2 * y + 1, height - 1);
            half.Set(x, y, (At(2 * x, 2 * y) + At(right, 2 * y) + At(2 * x, below) + At(right, below)) / 4.0f);
        }
    }
    return half;
}

void ImageData::Paint(const std::function<Vec4(Vec2 uv)>& valueAt) {
    ParallelFor(height, [&](int y) {
        for (int x = 0; x < width; ++x) Set(x, y, valueAt((Vec2(x, y) + 0.5f) / Vec2(width, height)));
    });
}

// Each byte is kept as its difference to the pixel on its left, which the packs' compression likes far better.
std::vector<uint8_t> ImageData::Encode() const {
    const Header header{width, height, channels, repeats, mipLevels};
    std::vector<uint8_t> encoded(sizeof header + bytes.size());
    std::memcpy(encoded.data(), &header, sizeof header);
    for (size_t i = 0; i < bytes.size(); ++i)
        encoded[sizeof header + i] = uint8_t(bytes[i] - (i < size_t(channels) ? 0 : bytes[i - channels]));
    return encoded;
}

void ImageData::Encode(ByteWriter& writer) const {
    const Bytes encoded = Encode();
    writer.WriteRaw(encoded.data(), encoded.size());
}

std::optional<ImageData> ImageData::Decode(std::span<const uint8_t> encoded) {
    Header header;
    if (encoded.size() < sizeof header) return std::nullopt;
    std::memcpy(&header, encoded.data(), sizeof header);
    const bool plausible = header.width > 0 && header.width <= LargestSide && header.height > 0 &&
                           header.height <= LargestSide && header.channels >= 1 && header.channels <= 4;
    if (!plausible || encoded.size() - sizeof header != size_t(header.width) * header.height * header.channels)
        return std::nullopt;

    ImageData image(header.width, header.height, header.channels);
    image.repeats = header.repeats != 0;
    image.mipLevels = std::max(1, header.mipLevels);
    const auto stride = size_t(header.channels);
    for (size_t i = 0; i < image.bytes.size(); ++i)
        image.bytes[i] = uint8_t(encoded[sizeof header + i] + (i < stride ? 0 : image.bytes[i - stride]));
    return image;
}

}  // namespace engine
