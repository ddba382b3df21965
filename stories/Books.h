// What the backend holds for the player, to be held against the game's caches.
#pragma once

#include "engine/object/Routine.h"
#include "game/backend/wire/BackendClient.h"
#include "records/player/Inventory.h"

namespace stories {

struct Books {
    game::wire::ItemsReply inventory;
    game::List<game::wire::Statistic> statistics;

    /// Two calls, behind all that are under way; the books are filled when the backend is idle again.
    static std::shared_ptr<Books> Ask();

    game::InventoryVirtualCurrency Balances() const;
    /// One line for each balance, statistic or item in which the caches differ.
    std::vector<std::string> Differences() const;
};

}  // namespace stories
