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
        ImageData smaller;
        for (int i = 0; i < drop; ++i) smaller = (i == 0 ? image : smaller).Halved();
        texture.Upload(drop == 0 ? image : smaller);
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
    if (asked || refresh == Refresh::WhenAsked) return asked;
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

ImageData RenderTexture::Cleared() const {
    ImageData cleared(image.width, image.height);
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
