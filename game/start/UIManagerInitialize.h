// Decides which screen of the first scene is shown.
//
// game/start is what a player passes before the menu:
//
//   Splash                   the opening film, for whose end the start-up waits
//   Gates.h                  what holds everybody: a download, a newer version, a backend that doesn't answer
//   FirstRun.h               privacy, age and log-in
//   CreateProfile, Pickers   founding a company
#pragma once

#include "game/ui/ScreenRoot.h"
#include "records/player/ProfileStates.h"

namespace game {

class UIManagerInitialize : public ScreenRoot {
public:
    void ShowPanelWithFade(const Ref<UIGroup>& target) override;
    /// The download lies over whichever screen is shown.
    void ShowDownloadPanel() { PanelActivator::ActivePanel(DownloadPanel); }
    void CloseDownloadPanel() { PanelActivator::DeActivePanel(DownloadPanel); }

    Ref<UIGroup> ForceUpdatePanel, PrivacyPolicyPanel, AgeLimitPanel, LoginPanel, SplashPanel, DownloadPanel, FadePanel;
    Ref<UIGroup> CreateProfilePanel, CreateProfileSelectionPanel, FirstGarageMapPanel;
    FIELDS(UIManagerInitialize, ForceUpdatePanel, PrivacyPolicyPanel, AgeLimitPanel, LoginPanel, SplashPanel,
           DownloadPanel, FadePanel, CreateProfilePanel, CreateProfileSelectionPanel, FirstGarageMapPanel)

private:
    void Created() override;
    void Enabled() override;
    Routine OnInitialized(ProfileState state);
};

}  // namespace game
