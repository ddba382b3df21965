// <sparks>: its children rise through it and glimmer, each at its own pace.
#pragma once

#include "engine/ui/Element.h"

namespace game {

using namespace engine;

class Sparks final : public Widget {
    void Frame() override;

    float seconds = 12;  // that the slowest takes to the top
    FIELDS(Sparks, seconds)

    float rounds = 0;  // of the slowest
};

}  // namespace game
