// <confetti>: its children flutter down over it, once for each Play.
#pragma once

#include "engine/ui/Element.h"

namespace game {

using namespace engine;

class Confetti final : public Widget {
public:
    void Play();

    Event<> played{"Confetti.played"};

private:
    struct Flake {
        Vec2 start;   // in shares of the size, y down
        float speed;  // heights a second
        float phase;
    };

    void Created() override { Show(false); }
    void Frame() override;
    void Show(bool shown);

    std::vector<Flake> flakes;  // one for each child, while they fall
    float age = 0;              // seconds
};

}  // namespace game
