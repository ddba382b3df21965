// A sound that goes on at a place in the world for as long as it is played: a bell, a siren, a train.
#pragma once

#include "engine/sound/AudioSource.h"
#include "records/Record.h"

namespace game {

/// Silent at first. Full volume within `near` metres of the object, none from `far` on.
AudioSource& AddPlacedLoop(Object& place, std::string_view clip, float near, float far);
/// One that sounds already is left alone.
void SetPlaying(AudioSource& loop, bool plays);

}  // namespace game
