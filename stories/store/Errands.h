// What moves money or goods, as the taps that ask for it.
#pragma once

#include <span>

#include "stories/Robot.h"

namespace stories {

struct Errand {
    std::string_view call;
    std::string_view place;         // of a drive (driving/Places.h); in the hub, if empty
    std::vector<std::string> way;   // from there to the button
    std::vector<std::string> taps;  // the button, and the question that follows it; none if being there is asking
    /// What the player has of it. One success adds as much, whatever became of the answers.
    int64_t (*owned)();
    int64_t gain = 1;
    std::optional<int64_t> price;  // in game money, unless the button tells it
    bool isToldOfLoss = true;      // the game goes on asking for the others, and says nothing
    void (*before)() = nullptr;    // spares the hours of driving after which somebody needs it
};

std::span<const Errand> Errands();

/// Goes there and asks, until the answer is here.
Routine Run(Robot& robot, const Errand& errand);
/// What the player has of it, and in his purse.
Task<std::string> Tally(Robot& robot, const Errand& errand);

/// The highest price that stands on the control, as in "Upgrade 22,000" or "5K"; else on the question that it answers.
int64_t PriceOn(engine::Element& control);

}  // namespace stories
