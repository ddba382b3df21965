// The menu scene's own start: it forgets the drive that came before.
#pragma once

#include "engine/object/Object.h"
#include "records/Record.h"

namespace game {

class MenuManager final : public Component {
public:
    static inline InstanceRef<MenuManager> Instance;

    /// In place of an earlier one, high above the world.
    void OpenCompanyShowroom();

    Ref<Object> companyShowroomObj;  // the company's screens put trucks at its child "SpawnPoint"
    FIELDS(MenuManager, companyShowroomObj)

private:
    void Created() override { Instance.FirstWins(this); }
    void Started() override;
};

}  // namespace game
