// Calls that cost nothing when they are sent twice.
#pragma once

#include "game/backend/BackendClient.h"

namespace game {

enum class Patience { Some, Endless };

/// A failure counts only after four tries, within some seconds; with endless patience, never.
void SendAgainIfLost(std::function<void(ErrorHandler)> send, ErrorHandler onError = ReportError,
                     Patience patience = Patience::Some, size_t failures = 0);

/// For a request that the backend is to know again.
std::string NewOrderId();

}  // namespace game
