// A registry of things that have a picture for the map.
#pragma once

#include "engine/object/Object.h"
#include "engine/render/Texture.h"
#include "game/records/Record.h"

namespace game {

/// One for the run: ServiceLocator<MapItemTracker>.
class MapItemTracker {
public:
    void Subscribe(Object& item, Handle<Texture> picture);
    void UnSubscribe(const Object& item);

    std::vector<std::pair<Ref<Object>, Handle<Texture>>> StaticMapItems;
};

struct IMapItem {
    virtual void Subscribe(MapItemTracker& tracker) = 0;

protected:
    ~IMapItem() = default;
};

class MapItemComponent final : public Component, public IMapItem {
public:
    void Subscribe(MapItemTracker& tracker) override { tracker.Subscribe(Owner(), _imgMapTexture); }

    Handle<Texture> _imgMapTexture;
    FIELDS(MapItemComponent, _imgMapTexture)

private:
    void Created() override;
};

}  // namespace game
