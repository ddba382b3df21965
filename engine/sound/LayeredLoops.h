// The sound of a running machine, blended from loops by its speed and load. It sounds for as long as it is switched on.
#pragma once

#include "engine/assets/Handle.h"
#include "engine/sound/LoopSet.h"
#include "engine/sound/SoundEmitter.h"
#include "engine/sound/mixing/Orders.h"

namespace engine {

/// Those on sibling objects are views of one machine (outside, in the cab): one that is switched on takes over the
/// inputs and the phase of the one that sounded last, and their sets of loops are crossed. One that comes less from its
/// place than from everywhere (spatialBlend) surrounds the listener; between such a view and another the phase is lost.
class LayeredLoops final : public SoundEmitter {
public:
    LayeredLoops() { spatialBlend = 1; }

    Handle<LoopSet> loops;

    /// Where the caller's scale is not that of the loops: from idleValue to valueLimit is spread over their centres.
    float idleValue = 0;   // 0: the lowest centre
    float valueLimit = 0;  // 0: no mapping, so each loop's pitch is value ÷ centre
    float shareUsed = 1;   // of the centres' range, at valueLimit
    float bend = 1;        // exponent of the mapping; below 1 each further step of the scale adds less
    float unrest = 0;      // share by which the speed wanders, as no governor holds it quite still
    float speedLimit = 0;  // 0: none
    bool reverseSound = true;
    MORE_FIELDS(LayeredLoops, SoundEmitter, loops, idleValue, valueLimit, shareUsed, bend, unrest, speedLimit,
                reverseSound)

    /// To be written each frame.
    struct Inputs {
        float value = 0;  // rpm; 0 is silence
        float speed = 0;  // on the road, km/h
        bool onLoad = false;
        bool shifting = false;  // takes the load off, and lets the pitch glide to that of the next gear
        bool reversing = false;
    } inputs;

private:
    void Enabled() override;
    void BeforeMixing() override;

    LoopWish Wish() const;
};

}  // namespace engine
