// The steps that the inventory and the company share in keeping their lists of owned items.
#pragma once

#include "engine/object/Log.h"
#include "records/calls/Wire.h"

namespace game {

/// One damaged item must not cost the player the rest.
void MapEach(const List<wire::ItemInstance>& items, const auto& map) {
    for (const wire::ItemInstance& item : items) {
        try {
            map(item);
        } catch (const CustomDataError& error) {
            LOG_ERROR("The item ", item.ItemId, " is left out: ", error.what());
        }
    }
}

template <class T>
void Append(std::vector<Shared<T>>& list, const wire::ItemInstance& item, const auto&... state) {
    list.push_back(New<T>(item.ItemId, item.ItemInstanceId, item.DisplayName, state...));
}

/// For a list that was filled anew. Screens hold on to items, so one that was known stays the same object.
template <class T>
void KeepKnown(std::vector<Shared<T>>& list, const std::vector<Shared<T>>& before) {
    for (Shared<T>& item : list) {
        const Shared<T> known = FindInstance(before, item->ItemInstanceId);
        if (known) *known = *std::exchange(item, known);
    }
}

/// With default data, for a reply to fill in.
template <class T>
void AddIfMissing(std::vector<Shared<T>>& list, const String& itemId, const String& instanceId, const String& name) {
    if (!FindInstance(list, instanceId)) list.push_back(New<T>(itemId, instanceId, name));
}

/// Gives the first item with this instance id a reply's data record. False if there is no such item.
template <class T, class Data>
bool Patch(std::vector<Shared<T>>& list, std::string_view instanceId, Shared<Data> T::* field,
           const Shared<Data>& data) {
    const Shared<T> item = FindInstance(list, instanceId);
    if (item && data) (*item).*field = data;
    return item != nullptr;
}

}  // namespace game
