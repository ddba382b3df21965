// The root of what stands in the world, in the menu as in the drive.
#pragma once

#include "engine/object/Object.h"
#include "engine/render/Texture.h"
#include "game/records/Record.h"

namespace game {

class EnvironmentManagerGame final : public Component {
public:
    static inline InstanceRef<EnvironmentManagerGame> Instance;

    void EnterShowroom();

    bool showroomActivated = false;
    Handle<Texture> reflectionShowroom;

private:
    void Created() override { Instance.LastWins(this); }
};

}  // namespace game
