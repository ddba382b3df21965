// The shape that most owned items share: the two ids, a display name and a data record.
#pragma once

#include "records/player/Item.h"

/// What follows the display name in the constructor goes to the data record's constructor: most take the custom data.
#define OWNED_RECORD(Type, name, DataType, data)                                       \
    struct Type : InventoryItem {                                                      \
        Type() = default;                                                              \
        template <class... State>                                                      \
        Type(String itemId, String itemInstance, String displayName, State&&... state) \
            : InventoryItem{{std::move(itemId)}, std::move(itemInstance)},             \
              name(std::move(displayName)),                                            \
              data(New<records::DataType>(std::forward<State>(state)...)) {}           \
                                                                                       \
        String name = "";                                                              \
        Shared<records::DataType> data = New<records::DataType>();                     \
        FIELDS(Type, ItemId, ItemInstanceId, name, data)                               \
    };
