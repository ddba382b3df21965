#include "engine/render/Texture.h"

#include <GLES3/gl3.h>

#include "engine/render/Rendering.h"

namespace engine {
namespace {

constexpr int SmallestHalvedSide = 512;
constexpr int LargestTargetSide = 4096;

std::atomic<uint64_t> texturesMade;

ImageData WithoutBytes(int width, int height) {
    ImageData image;
    image.width = width;
    image.height = height;
    return image;
}

/// Writes the means of two by two pixels, if need be over what it has read.
void Halve(const uint8_t* from, int width, int rows, int channels, uint8_t* mean) {
    const size_t row = size_t(width) * channels;
    for (int y = 0; y < rows / 2; ++y, from += 2 * row)
        for (int x = 0; x < width / 2; ++x)
            for (const uint8_t *one = from + 2 * x * channels, *end = one + channels; one < end; ++one)
                *mean++ = uint8_t((one[0] + one[channels] + one[row] + one[row + channels] + 2) / 4);
}

/// As if each level were an ImageData::Halved. A frame waits for it, so it counts in whole numbers and goes in bands,
/// which fit into memory that is in use already.
void UploadSmaller(const ImageData& image, int levels, gl::Texture& texture) {
    constexpr size_t BandBytes = 64 << 10;
    ImageData form = WithoutBytes(image.width >> levels, image.height >> levels);
    ASSERT(std::min(form.width, form.height) > 0);
    form.channels = image.channels;
    form.repeats = image.repeats;
    form.mipLevels = std::max(1, image.mipLevels - levels);
    texture.Upload(form);

    const size_t row = size_t(image.width) * image.channels, halvedRows = row << levels >> 2;  // for one in the end
    const int rowsAtOnce = int(std::max<size_t>(1, BandBytes / halvedRows));
    std::vector<uint8_t> band(halvedRows * rowsAtOnce);
    for (int y = 0; y < form.height; y += rowsAtOnce) {
        const int rows = std::min(rowsAtOnce, form.height - y);
        const uint8_t* from = &image.bytes[row * (size_t(y) << levels)];
        for (int level = 0; level < levels; ++level, from = band.data())
            Halve(from, image.width >> level, rows << (levels - level), image.channels, band.data());
        texture.Update({0, y}, {form.width, rows}, band.data());
    }
    if (form.mipLevels > 1) texture.RenewMips();
}

}  // namespace

Texture Texture::Decode(ByteReader& reader) {
    std::optional<ImageData> decoded = ImageData::Decode(reader.ReadRaw(reader.Remaining()));
    if (!decoded) throw InputError("it is no whole picture");
    return Texture(std::move(*decoded));
}

Texture::Texture(ImageData image) : image(std::move(image)), serial(++texturesMade) {}

void Texture::Bind(int unit) const {
    const bool mayShrink = image.mipLevels > 1 && std::min(image.width, image.height) >= SmallestHalvedSide;
    int drop = mayShrink ? Service<Rendering>().Quality().textureLevel : 0;
    while (std::max(image.width, image.height) >> drop > gl::LargestTexture()) ++drop;
    if (!texture.Exists() || drop != droppedLevels) {
        drop == 0 ? texture.Upload(image) : UploadSmaller(image, drop, texture);
        droppedLevels = drop;
    }
    texture.Bind(unit);
}

RenderTexture RenderTexture::Decode(ByteReader& reader) {
    const auto data = reader.Get<RenderTextureData>();
    if (std::min(data.width, data.height) < 1 || std::max(data.width, data.height) > LargestTargetSide)
        throw InputError("its size is out of range");
    return RenderTexture(data);
}

RenderTexture::RenderTexture(const RenderTextureData& data)
    : Texture(WithoutBytes(data.width, data.height)), refresh(data.refresh), nthFrame(data.nthFrame) {
    ASSERT(data.width > 0 && data.height > 0);
}

bool RenderTexture::IsDue() const {
    const bool isLost = drawCount > 0 && !framebuffer.Exists();  // with its context
    if (asked || isLost || refresh == Refresh::WhenAsked) return asked || isLost;
    const int rate = refresh == Refresh::AsMirror        ? Service<Rendering>().Quality().mirrorRate
                     : refresh == Refresh::EveryNthFrame ? nthFrame
                                                         : 0;
    return drawCount == 0 || Time::FrameCount() - drawnInFrame >= rate;
}

void RenderTexture::NoteDrawn() {
    drawnInFrame = Time::FrameCount();
    asked = false;
    ++drawCount;
}

gl::Framebuffer& RenderTexture::Target() const {
    if (!texture.Exists()) texture.Upload(Cleared());
    if (!framebuffer.Exists()) framebuffer.Attach(&texture);
    return framebuffer;
}

/// But for a photograph, which nobody draws again.
ImageData RenderTexture::Cleared() const {
    ImageData cleared = image.bytes.empty() ? ImageData(image.width, image.height) : image;
    cleared.mipLevels = 1;
    return cleared;
}

void RenderTexture::Bind(int unit) const {
    if (!texture.Exists()) texture.Upload(Cleared());
    texture.Bind(unit);
}

ImageData RenderTexture::Read() const {
    ImageData picture = Cleared();
    if (!framebuffer.Exists()) return picture;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer.Id());
    glReadPixels(0, 0, picture.width, picture.height, GL_RGBA, GL_UNSIGNED_BYTE, picture.bytes.data());
    return picture;
}

Handle<Texture> AsTexture(const Handle<RenderTexture>& target) {
    if (!target) return {};
    return std::shared_ptr<Texture>(std::make_shared<Handle<RenderTexture>>(target), target.Get());
}

}  // namespace engine
