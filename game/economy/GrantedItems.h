// What follows when the player gets new items, after they are in the caches.
#pragma once

#include "records/calls/Wire.h"

namespace game {

enum class GrantSource { Purchase, Ad };

/// Fetches each item's starting data. A truck also becomes the selected one, and brings a message.
void SetDefaultCustomData(const List<wire::ItemInstance>& items, GrantSource source);
/// Tells the screens of new trucks, and uses up meals, naps and toilet breaks.
void OnInventoryChanged(const List<wire::ItemInstance>& items, GrantSource source);

}  // namespace game
