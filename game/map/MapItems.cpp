#include "game/map/MapItems.h"

#include "game/core/VantHelper.h"

namespace game {

REGISTER_COMPONENT(MapItemComponent);

void MapItemTracker::Subscribe(Object& item, Handle<Texture> picture) {
    UnSubscribe(item);
    StaticMapItems.emplace_back(item, std::move(picture));
}

void MapItemTracker::UnSubscribe(const Object& item) {
    std::erase_if(StaticMapItems, [&item](const auto& entry) { return !entry.first || entry.first.Get() == &item; });
}

void MapItemComponent::Created() { Subscribe(ServiceLocator<MapItemTracker>::GetOrCreate()); }

}  // namespace game
