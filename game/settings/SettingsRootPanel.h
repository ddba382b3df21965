// The settings of the menu: four tabs, or one of their pop-ups.
//
//   GeneralSettingsPanel, SoundSettingsPanel   two of the tabs
//   DrivingSettings.h                          the other two, and the sliders of a drive's pause
//   LegalPopUps.h                              legal pages, consent, the ways to lose an account
//
// A tab changes the cached record at once. UIMenu.SaveSettingsPanel, raised when the finger lets go and by the way out,
// has it saved.
#pragma once

#include "engine/ui/widgets/Toggle.h"
#include "game/ui/VantPanel.h"

namespace game {

/// Its object is switched on before UIMenu.ShowSettingsPanel is raised, and switches itself off at the back button.
class SettingsRootPanel : public VantPanel {
public:
    void ShowSettingsPanel();
    void ShowPanelWithFade(const Ref<UIGroup>& tab);
    void ShowPopUpPanel(const Ref<UIGroup>& popUp);
    void HideAllPanels();
    void HidePanelWithFade(Callback onComplete);

    void ShowDeleteAccountPopUpPanel() { ShowPopUpPanel(DeleteAccountPanel); }
    void ShowLegalPopUpPanel() { ShowPopUpPanel(LegalPanel); }
    void ShowGDPRPopUpPanel() { ShowPopUpPanel(GDPRPanel); }
    void ShowGDPRChangeSettingsPanel() { ShowPopUpPanel(GDPRChangeSettingsPanel); }
    void ShowOtherCareerPopUpPanel() { ShowPopUpPanel(OtherCareerPanel); }
    void ShowRestoreSuccessPanel_IOS() { PanelActivator::ActivePanelWithFade(restoreSuccessPopup); }

    Ref<Button> backButton, restoreCloseButton;
    Ref<Object> backgroundParticle;
    Ref<Toggle> generalButton, displayButton, soundButton, controlButton;
    Ref<UIGroup> GeneralSettingsPanel, DisplaySettingsPanel, SoundSettingsPanel, ControlSettingsPanel;
    Ref<UIGroup> BasePopUpPanel, GDPRPanel, GDPRChangeSettingsPanel, LegalPanel, DeleteAccountPanel, OtherCareerPanel,
        restoreSuccessPopup;
    FIELDS(SettingsRootPanel, backButton, restoreCloseButton, backgroundParticle, generalButton, displayButton,
           soundButton, controlButton, GeneralSettingsPanel, DisplaySettingsPanel, SoundSettingsPanel,
           ControlSettingsPanel, BasePopUpPanel, GDPRPanel, GDPRChangeSettingsPanel, LegalPanel, DeleteAccountPanel,
           OtherCareerPanel, restoreSuccessPopup)

    Ref<UIGroup> activeCanvasGroup;

private:
    void Enabled() override;
    void OnTabToggled(bool on);
    void OpenTab(const Ref<UIGroup>& tab, Event<>& show);
    void CloseRestoreSuccess() { PanelActivator::DeActivePanelWithFade(restoreSuccessPopup); }
    void Back();
    Routine SaveOnceLetGo();

    RoutineHandle saving;
    int newestRequest = 0;
};

}  // namespace game
