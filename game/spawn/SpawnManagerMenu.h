// On the showroom: where its truck and its driver stand.
#pragma once

#include "engine/object/Object.h"
#include "records/Record.h"

namespace game {

class SpawnManagerMenu final : public Component {
public:
    static inline InstanceRef<SpawnManagerMenu> Instance;

    Object* GetShowroomTruckSpawnPoint() const { return Owner().FindBelow("showroomTruckSpawnPoint"); }
    std::span<Object* const> GetShowroomCharSpawnPoints() const {
        const Object* list = Owner().FindBelow("showroomCharacterSpawnPointList");
        return list ? list->Children() : std::span<Object* const>();
    }

private:
    void Created() override { Instance.LastWins(this); }
};

}  // namespace game
