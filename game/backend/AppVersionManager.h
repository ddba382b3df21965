// Holds the start-up until the installed version is as new as the title data asks for.
#pragma once

#include "game/core/Manager.h"
#include "records/catalogue/ContentWorld.h"

namespace game {

class AppVersionManager final : public ManagerOf<AppVersionManager> {
public:
    void Init() override { CheckVersion(); }

    /// A part that is missing or no number counts as 0.
    static VersionCode GetLocalVersionCode();
    /// Whether the installed version is not older than this one.
    static bool IsLastVersion(const Shared<VersionCode>& required);

private:
    void Enabled() override;

    void CheckVersion();
    void OpenStorePage();
    void GoOnWithoutUpdate();

    bool mustUpdate = false;
};

}  // namespace game
