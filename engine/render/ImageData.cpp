#include "engine/render/ImageData.h"

#include <stb_image.h>
#include <stb_image_write.h>

#include "engine/assets/Bytes.h"
#include "engine/object/Jobs.h"
#include "engine/object/Log.h"

namespace engine {
namespace {

struct Header {
    int32_t width, height, channels;
    int16_t repeats, lossy;
    int32_t mipLevels;
};

constexpr int LargestSide = 16384;
constexpr int JpegQuality = 95;  // above 90 the colours keep their full resolution

// Each byte is kept as its difference to the pixel on its left, which the packs' compression likes far better.
void WriteDifferences(const ImageData& image, ByteWriter& writer) {
    const auto stride = size_t(image.channels);
    Bytes differences = image.bytes;
    for (size_t i = stride; i < differences.size(); ++i) differences[i] -= image.bytes[i - stride];
    writer.WriteRaw(differences.data(), differences.size());
}

bool ReadDifferences(ByteSpan differences, ImageData& image) {
    if (differences.size() != size_t(image.width) * image.height * image.channels) return false;
    const auto stride = size_t(image.channels);
    image.bytes.assign(differences.begin(), differences.end());
    for (size_t i = stride; i < image.bytes.size(); ++i) image.bytes[i] += image.bytes[i - stride];
    return true;
}

void WriteJpeg(const ImageData& image, ByteWriter& writer) {
    const auto append = [](void* to, void* bytes, int size) { static_cast<ByteWriter*>(to)->WriteRaw(bytes, size); };
    const int written = stbi_write_jpg_to_func(append, &writer, image.width, image.height, image.channels,
                                               image.bytes.data(), JpegQuality);
    ASSERT(written, "a lossy picture is empty");
}

bool ReadJpeg(ByteSpan jpeg, ImageData& image) {
    int width = 0, height = 0;
    const std::unique_ptr<uint8_t, void (*)(void*)> pixels(
        stbi_load_from_memory(jpeg.data(), int(jpeg.size()), &width, &height, nullptr, image.channels),
        stbi_image_free);
    if (!pixels || width != image.width || height != image.height) return false;
    image.bytes.assign(pixels.get(), pixels.get() + size_t(width) * height * image.channels);
    return true;
}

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
    half.lossy = lossy;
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

std::vector<uint8_t> ImageData::Encode() const {
    ByteWriter writer;
    Encode(writer);
    return std::move(writer.bytes);
}

void ImageData::Encode(ByteWriter& writer) const {
    writer.Write(Header{width, height, channels, repeats, lossy, mipLevels});
    lossy ? WriteJpeg(*this, writer) : WriteDifferences(*this, writer);
}

std::optional<ImageData> ImageData::Decode(std::span<const uint8_t> encoded) {
    Header header;
    if (encoded.size() < sizeof header) return std::nullopt;
    std::memcpy(&header, encoded.data(), sizeof header);
    const bool plausible = header.width > 0 && header.width <= LargestSide && header.height > 0 &&
                           header.height <= LargestSide && header.channels >= 1 && header.channels <= 4;
    if (!plausible) return std::nullopt;

    ImageData image;
    image.width = header.width;
    image.height = header.height;
    image.channels = header.channels;
    image.repeats = header.repeats != 0;
    image.mipLevels = std::max(1, header.mipLevels);
    image.lossy = header.lossy != 0;
    const ByteSpan pixels = encoded.subspan(sizeof header);
    if (!(image.lossy ? ReadJpeg(pixels, image) : ReadDifferences(pixels, image))) return std::nullopt;
    return image;
}

}  // namespace engine
