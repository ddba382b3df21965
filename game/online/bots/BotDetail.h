// Keeps seven more trucks within the draws of a frame: each shows only what can be made out from the camera.
#pragma once

#include "engine/render/Renderer.h"
#include "records/Record.h"

namespace game {

class BotDetail final : public Component {
public:
    /// The tyres of all trucks are alike: with meshes in common, those of a whole convoy are drawn at once.
    void ShareTyresWith(const Object& truck) const;

private:
    void Frame() override;
    void Show(bool isNear) const;

    float looksAgainIn = 0;  // seconds
};

}  // namespace game
