// The bases of catalogue items and owned items, and the custom data in which the backend keeps an item's state.
#pragma once

#include <stdexcept>
#include <string_view>

#include "records/Record.h"

namespace records {

struct Item {
    String ItemId = "";  // at once the catalogue id, the asset key and the text key of the item's name
};

struct InventoryItem : Item {
    String ItemInstanceId = "";  // tells two owned items apart; compare this, never addresses
};

/// Keys are matched exactly. A missing text gives null, a missing or unreadable number 0.
using CustomDataMap = Map<String>;

/// An item's custom data holds something else where a whole number is vital. Only that item is lost.
struct CustomDataError : std::runtime_error {
    using runtime_error::runtime_error;
};

/// The first record of a list with this instance id, or null.
template <class T>
Shared<T> FindInstance(const std::vector<Shared<T>>& items, std::string_view instanceId) {
    return FirstWhere(items, [&](const InventoryItem& item) { return item.ItemInstanceId == instanceId; });
}

}  // namespace records
