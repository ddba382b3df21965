// A call that fails on the wire may have been carried out all the same, with only its reply lost. The caches would
// then offer what the backend refuses, and hide what the player has paid for.
#pragma once

#include <functional>

#include "records/calls/Wire.h"

namespace game {

using TakeNews = std::function<void(const List<wire::ItemInstance>& news)>;

/// Reads balances, items, statistics, rewards and talents anew, however long the wire is down. In a drive only the
/// balances: what it asks for can be asked again at no cost. `takeNews` gets what the caches didn't hold.
void CatchUpWithBackend(TakeNews takeNews = {});
void CatchUpWithBalances();

/// A clock that is set back shortens waits that the caches know already. The menu, which shows them, catches up.
Routine FollowClockBack();

/// A session ends with its account. So if its deletion was asked for, only the reply to that was lost, and the game
/// ends here. False for every other error.
bool EndsWithItsAccount(const wire::TransportError& error);

}  // namespace game
