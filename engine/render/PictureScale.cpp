#include "engine/render/PictureScale.h"

namespace engine {

float PictureScale::Least() const { return isOfProcessor ? level : 0.6f * level; }
float PictureScale::Most() const { return isOfProcessor ? 3 * level : level; }

void PictureScale::StartFrom(float newLevel) {
    if (std::exchange(level, newLevel) != newLevel) Restart();
}

void PictureScale::Restart() {
    scale = level;
    noted = 0;
    rest = 0;
}

float PictureScale::Middle(float Frame::* part) {
    const auto middle = frames.begin() + frames.size() / 2;
    std::ranges::nth_element(frames, middle, {}, part);
    return (*middle).*part;
}

void PictureScale::Note(float seconds, float worked) {
    constexpr float Spare = 0.92f;  // of the longest time: no step adds so much that it would have to be taken back
    constexpr float ShortWait = 0.1f, LongWait = 0.3f;  // of the frame; a step adds less than lies between them
    constexpr float RestAfterFall = 10;
    rest -= seconds;
    frames[noted++] = {seconds, std::max(seconds - worked, 0.0f)};
    if (noted < frames.size()) return;
    noted = 0;

    const float taken = Middle(&Frame::seconds), waited = Middle(&Frame::waited);
    if (taken > longestFrame && waited > taken * LongWait && scale > Least()) {
        const float fittingTime = std::max(longestFrame, taken - waited);
        scale = std::max(std::floor(scale * std::sqrt(fittingTime / taken) / Step) * Step, Least());
        rest = RestAfterFall;
        return;
    }
    const float larger = std::min(scale + Step, Most()), growth = larger / scale;
    const float takenThen = taken + waited * (growth * growth - 1);
    if ((takenThen < longestFrame * Spare || waited < taken * ShortWait) && rest <= 0) scale = larger;
}

}  // namespace engine
