// What can be wrong with the place where the players are kept. The backend names it, and a screen explains it.
#pragma once

#include <filesystem>

#include "records/calls/Wire.h"

namespace records {

/// Restored and Lost are the two ends of Damaged, and come with a log-in that succeeds. The others fail a call.
ENUM(SaveTrouble, None, NoRoom, CannotSave, LaterVersion, InUse, Damaged, Restored, Lost);

/// NoRoom or CannotSave, for a folder in which a write has failed.
SaveTrouble WhyNotWritable(std::filesystem::path folder);

wire::TransportError AsError(SaveTrouble trouble);
/// None for every other error.
SaveTrouble TroubleIn(const wire::TransportError& error);

}  // namespace records
