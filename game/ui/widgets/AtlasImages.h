// Images that give up a texture of their own for the same picture in an atlas. New code takes a plain Image.
#pragma once

#include "engine/ui/widgets/SpriteAtlas.h"

namespace game {

using namespace engine;

class VantUIImage : public Image {
public:
    /// Takes the atlas's picture that is named like the one it shows.
    void Test();

    Handle<SpriteAtlas> atlas;
    MORE_FIELDS(VantUIImage, Image, atlas)
};

/// Does so for all its images once their pictures are there, and has the loose textures freed.
class SpriteFromAtlas : public Component {
public:
    Handle<SpriteAtlas> atlas;
    std::vector<Ref<Image>> imagesList;
    FIELDS(SpriteFromAtlas, atlas, imagesList)

private:
    void Started() override { Start(Repoint()); }
    Routine Repoint();
};

}  // namespace game
