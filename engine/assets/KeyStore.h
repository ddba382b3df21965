// Encrypts with a key that never leaves this device. Both throw InputError.
//
// On Linux the key is random, made at first use, and kept apart from the saved games in a file that only the user can
// read: a save folder that is copied or backed up gives no secret away. A port to phones replaces KeyStore.cpp.
#pragma once

#include "engine/assets/Bytes.h"

namespace engine {

Bytes Seal(ByteSpan secret);
/// Refuses what was changed, or sealed on another device.
Bytes Unseal(ByteSpan sealed);

}  // namespace engine
