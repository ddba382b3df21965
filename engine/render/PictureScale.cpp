#include "engine/render/PictureScale.h"

namespace engine {

void PictureScale::StartFrom(float newLeast) {
    if (std::exchange(least, newLeast) != newLeast) Restart();
}

void PictureScale::Restart() {
    scale = least;
    noted = 0;
    rest = 0;
}

void PictureScale::Note(float seconds) {
    constexpr float Spare = 0.75f;  // of the longest time: no step adds so much that it would have to be taken back
    constexpr float RestAfterFall = 10, LargestGrowth = 3;
    rest -= seconds;
    frames[noted++] = seconds;
    if (noted < frames.size()) return;
    noted = 0;
    const auto middle = frames.begin() + frames.size() / 2;
    std::ranges::nth_element(frames, middle);

    if (*middle > longestFrame && scale > least) {
        const float fitting = scale * std::sqrt(longestFrame / *middle);  // as if all the time went into pixels
        scale = std::max(std::floor(fitting / Step) * Step, least);
        rest = RestAfterFall;
    } else if (*middle < longestFrame * Spare && rest <= 0) {
        scale = std::min(scale + Step, least * LargestGrowth);
    }
}

}  // namespace engine
