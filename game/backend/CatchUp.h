// A call that fails on the wire may have been carried out all the same, with only its reply lost. The caches would
// then offer what the backend refuses, and hide what the player has paid for.
#pragma once

namespace game {

/// Reads balances, items, statistics, rewards and talents anew, and keeps trying quietly until that works. Only in the
/// menu: what a drive asks for can be asked again at no cost, and must not then look too dear.
void CatchUpWithBackend();

}  // namespace game
