// What a program does that a player starts, on whatever device.
#pragma once

#include "engine/object/Engine.h"

namespace engine {

/// Real clocks and chance, where a test has those that repeat.
EngineSettings SettingsForPlayer();
/// Sizes the caches by the device's memory, and writes numbers as its user does.
void SuitDevice();

}  // namespace engine
