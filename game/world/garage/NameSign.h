// A name that a player has chosen, on a wall. The letters of the signs are Latin; other scripts get a picture.
#pragma once

#include "engine/render/effects/WorldSprites.h"
#include "records/Record.h"

namespace game {

class NameSign final : public Component {
public:
    /// In the place, size and colour of that sign.
    static void Write(WorldText& sign, const std::string& name);

private:
    void Draw();

    Ref<WorldText> sign;
    std::string name;
};

}  // namespace game
