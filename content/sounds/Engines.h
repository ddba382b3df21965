// The game's diesels. "nordic" gives the loop sets "engine_nordic_outside" and "engine_nordic_cab", and the clips
// "engine_nordic_start" and "_stop", each also as heard in the cab: "_start_cab", "_stop_cab".
#pragma once

#include "content/sounds/Diesel.h"
#include "content/sounds/Sounds.h"
#include "engine/sound/LoopSet.h"

namespace content::sounds {

const std::vector<Diesel>& Diesels();

struct EngineSounds {
    engine::LoopSet outside, cab;
    std::vector<Sound> clips;  // their keys are the endings
};

EngineSounds RecordEngine(const Diesel& diesel);

}  // namespace content::sounds
