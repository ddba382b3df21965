// Many small pictures in one texture, by name.
#pragma once

#include <map>

#include "engine/ui/widgets/Image.h"

namespace engine {

struct SpriteAtlas {
    static constexpr std::string_view assetType = "sprite atlas";
    void Encode(ByteWriter& writer) const {
        writer.Write(textureKey, std::vector<std::pair<std::string, Vec4>>(parts.begin(), parts.end()));
    }
    static SpriteAtlas Decode(ByteReader& reader);
    void Prepare() { texture = Handle<Texture>(textureKey); }

    /// False, and nothing changes, if it has no picture of that name.
    bool ShowIn(Image& image, std::string_view name) const;

    std::string textureKey;
    std::map<std::string, Vec4, std::less<>> parts;  // of the texture: left, top, width, height
    Handle<Texture> texture;
};

}  // namespace engine
