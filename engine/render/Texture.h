// Pictures that materials and screens show: baked ones, and those that a camera draws.
#pragma once

#include "engine/assets/Handle.h"
#include "engine/object/Enum.h"
#include "engine/render/ImageData.h"
#include "engine/render/gl/Gl.h"

namespace engine {

/// In all of them uv (0, 0) is the top left corner. The last handle to go frees it on the graphics chip, too.
class Texture {
public:
    static constexpr std::string_view assetType = ImageData::assetType;
    static Texture Decode(ByteReader& reader);

    explicit Texture(ImageData image);
    Texture(Texture&&) = default;
    virtual ~Texture() = default;

    glm::ivec2 Size() const { return {image.width, image.height}; }
    /// Has no bytes if a camera draws it.
    const ImageData& Image() const { return image; }
    size_t MemorySize() const { return image.bytes.size(); }
    /// No two textures of a run have the same.
    uint64_t Serial() const { return serial; }

    /// For drawing passes.
    virtual void Bind(int unit) const;

protected:
    ImageData image;
    mutable gl::Texture texture;

private:
    uint64_t serial;
    mutable int droppedLevels = 0;
};

/// When the cameras that aim at a texture draw it. AsMirror is every n-th frame, with the quality level's n.
ENUM(Refresh, EveryFrame, EveryNthFrame, AsMirror, WhenAsked);

struct RenderTextureData {
    static constexpr std::string_view assetType = "render texture";
    void Encode(ByteWriter& writer) const { writer.Write(*this); }

    int width = 256;
    int height = 256;
    Refresh refresh = Refresh::EveryFrame;
    int nthFrame = 2;
};

/// Clear until it is first drawn.
class RenderTexture final : public Texture {
public:
    static constexpr std::string_view assetType = RenderTextureData::assetType;
    static RenderTexture Decode(ByteReader& reader);

    explicit RenderTexture(const RenderTextureData& data);
    RenderTexture(int width, int height, Refresh refresh = Refresh::EveryFrame)
        : RenderTexture(RenderTextureData{width, height, refresh}) {}

    /// Has it drawn with the next picture, whatever its rate.
    void Ask() { asked = true; }
    /// Waits for the graphics chip.
    ImageData Read() const;
    int DrawCount() const { return drawCount; }

    void Bind(int unit) const override;

    Refresh refresh;
    int nthFrame;

private:
    friend class Rendering;

    bool IsDue() const;
    void NoteDrawn();
    gl::Framebuffer& Target() const;
    ImageData Cleared() const;

    mutable gl::Framebuffer framebuffer;
    int64_t drawnInFrame = 0;
    int64_t drawnInPicture = 0;
    int drawCount = 0;
    bool asked = false;
};

inline Handle<Texture> MakeTexture(ImageData image) { return std::make_shared<Texture>(std::move(image)); }
/// For materials and screens, which take any texture.
Handle<Texture> AsTexture(const Handle<RenderTexture>& target);

}  // namespace engine
