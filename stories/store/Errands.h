// What moves money or goods, as the taps that ask for it.
#pragma once

#include <span>

#include "stories/Robot.h"

namespace stories {

struct Errand {
    std::string_view call;
    std::vector<std::string> way;   // from the hub to the button
    std::vector<std::string> taps;  // the button, and the question that follows it
    /// What the player has of it. One success adds as much, whatever became of the answers.
    int64_t (*owned)();
    int64_t gain = 1;
    bool costsGameMoney = true;
    bool isToldOfLoss = true;  // the game goes on asking for the others, and says nothing
    int chances = 3;
};

std::span<const Errand> Errands();

/// The highest price that stands on the control, as in "Upgrade 22,000" or "5K"; else on the question that it answers.
int64_t PriceOn(engine::Element& control);

}  // namespace stories
