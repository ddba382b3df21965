#include "engine/render/FramePace.h"

namespace engine {

void FramePace::Note(float seconds, bool moved) {
    constexpr int FramesOfVerdict = 60, MayMiss = 6;
    constexpr int VerdictsToRecover = 10;
    constexpr float Spare = 0.8f;  // of a frame's time: who comes back to the full rate has to stay there
    const bool rested = Rate() == Idle;
    stillFrames = moved ? 0 : stillFrames + 1;
    if (rested) return;  // a chip that sleeps between its frames takes its time for each

    missed += seconds > (isHalved ? Spare : 1) / Full;
    if (++judged < FramesOfVerdict) return;
    goodVerdicts = missed <= MayMiss ? goodVerdicts + 1 : 0;
    isHalved = goodVerdicts == 0 || (isHalved && goodVerdicts < VerdictsToRecover);
    judged = missed = 0;
}

float FramePace::Rate() const {
    constexpr int StillFrames = 60;
    return stillFrames >= StillFrames ? Idle : isHalved ? Half : Full;
}

}  // namespace engine
