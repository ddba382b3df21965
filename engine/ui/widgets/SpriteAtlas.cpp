#include "engine/ui/widgets/SpriteAtlas.h"

namespace engine {

SpriteAtlas SpriteAtlas::Decode(ByteReader& reader) {
    SpriteAtlas atlas{reader.Get<std::string>()};
    for (auto& part : reader.Get<std::vector<std::pair<std::string, Vec4>>>()) atlas.parts.insert(std::move(part));
    return atlas;
}

bool SpriteAtlas::ShowIn(Image& image, std::string_view name) const {
    const auto found = parts.find(name);
    if (found == parts.end()) return false;
    image.SetPicture(texture);
    image.part = found->second;
    return true;
}

}  // namespace engine
