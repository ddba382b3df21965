// Decides which screen of the first scene is shown.
#pragma once

#include "engine/ui/Switcher.h"
#include "game/records/Enumerations.h"
#include "game/ui/VantPanel.h"

namespace game {

class UIManagerInitialize : public Component {
public:
    void ShowPanelWithFade(const Ref<UIGroup>& target);
    void ShowPanel(const Ref<UIGroup>& target) { switcher.JumpTo(target); }
    void HidePanel() { switcher.JumpTo(nullptr); }
    void HideAllPanel() { HidePanel(); }
    /// The download lies over whichever screen is shown.
    void ShowDownloadPanel() { PanelActivator::ActivePanel(DownloadPanel); }
    void CloseDownloadPanel() { PanelActivator::DeActivePanel(DownloadPanel); }

    UIGroup* activeCanvasGroup() const { return switcher.Active(); }

    Ref<UIGroup> ForceUpdatePanel, PrivacyPolicyPanel, AgeLimitPanel, LoginPanel, SplashPanel, DownloadPanel, FadePanel;
    Ref<UIGroup> CreateProfilePanel, CreateProfileSelectionPanel, FirstGarageMapPanel;
    FIELDS(UIManagerInitialize, ForceUpdatePanel, PrivacyPolicyPanel, AgeLimitPanel, LoginPanel, SplashPanel,
           DownloadPanel, FadePanel, CreateProfilePanel, CreateProfileSelectionPanel, FirstGarageMapPanel)

private:
    void Created() override { ShowPanel(SplashPanel); }
    void Enabled() override;
    Routine OnInitialized(ProfileState state);

    template <Ref<UIGroup> UIManagerInitialize::* screen>
    void SwitchTo() {
        ShowPanelWithFade(this->*screen);
    }

    Switcher switcher;
};

}  // namespace game
