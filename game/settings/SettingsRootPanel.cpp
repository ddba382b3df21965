#include "game/settings/SettingsRootPanel.h"

#include "engine/device/Input.h"
#include "engine/ui/Pointers.h"
#include "game/core/events/Account.h"
#include "game/core/events/IAP.h"
#include "game/core/events/UIMenu.h"
#include "game/ui/MenuHub.h"

namespace game {

namespace UIMenu = Vant::Events::UIMenu;

REGISTER_COMPONENT(SettingsRootPanel);

void SettingsRootPanel::Enabled() {
    using Self = SettingsRootPanel;
    Listen<&Self::ShowSettingsPanel>(UIMenu::ShowSettingsPanel);
    Listen<&Self::ShowDeleteAccountPopUpPanel>(UIMenu::ShowDeleteAccountPopUpPanel);
    Listen<&Self::ShowLegalPopUpPanel>(UIMenu::ShowLegalPopUpPanel);
    Listen<&Self::ShowGDPRPopUpPanel>(UIMenu::ShowGDPRPopUpPanel);
    Listen<&Self::ShowGDPRChangeSettingsPanel>(UIMenu::ShowGDPRChangeSettingsPanel);
    Listen<&Self::ShowOtherCareerPopUpPanel>(Vant::Events::Account::GoogleLinkTaken);
    Listen<&Self::ShowRestoreSuccessPanel_IOS>(Vant::Events::IAP::IOS_RestoreSuccess);
    Listen<&Self::CloseRestoreSuccess>(restoreCloseButton->onClick);
    Listen<&Self::Back>(backButton->onClick);
    for (const Ref<Toggle>& tab : {generalButton, displayButton, soundButton, controlButton})
        Listen<&Self::OnTabToggled>(tab->changed);
    Listen(Service<Pointers>().controlUsed, [this] { Restart(saving, SaveOnceLetGo()); });
}

// Volumes are heard once they are saved, and the game may end while the settings are open.
Routine SettingsRootPanel::SaveOnceLetGo() {
    co_await Until([] { return Service<Input>().Touches().empty(); });
    UIMenu::SaveSettingsPanel.Raise();
}

void SettingsRootPanel::ShowSettingsPanel() {
    PanelActivator::ActivePanel(canvasGroup);
    backgroundParticle->SetActive(true);
    generalButton->SetSilently(true);
    OpenTab(GeneralSettingsPanel, UIMenu::ShowGeneralSettingsPanel);
}

void SettingsRootPanel::OnTabToggled(bool on) {
    if (!on) return;
    UIMenu::ButtonClick.Raise();
    if (generalButton->IsOn()) OpenTab(GeneralSettingsPanel, UIMenu::ShowGeneralSettingsPanel);
    if (displayButton->IsOn()) OpenTab(DisplaySettingsPanel, UIMenu::ShowDisplaySettingsPanel);
    if (soundButton->IsOn()) OpenTab(SoundSettingsPanel, UIMenu::ShowSoundSettingsPanel);
    if (controlButton->IsOn()) OpenTab(ControlSettingsPanel, UIMenu::ShowControlSettingsPanel);
}

void SettingsRootPanel::OpenTab(const Ref<UIGroup>& tab, Event<>& show) {
    ShowPanelWithFade(tab);
    show.Raise();
}

void SettingsRootPanel::ShowPanelWithFade(const Ref<UIGroup>& tab) {
    HideAllPanels();
    HidePanelWithFade([this, tab, request = newestRequest] {
        if (request != newestRequest) return;
        activeCanvasGroup = tab;
        PanelActivator::ActivePanelWithFade(tab);
    });
}

void SettingsRootPanel::ShowPopUpPanel(const Ref<UIGroup>& popUp) {
    HideAllPanels();
    PanelActivator::ActivePanelWithFade(BasePopUpPanel);
    PanelActivator::ActivePopUpWithEffect(popUp);
}

void SettingsRootPanel::HideAllPanels() {
    ++newestRequest;
    for (const Ref<UIGroup>& panel :
         {BasePopUpPanel, GeneralSettingsPanel, DisplaySettingsPanel, SoundSettingsPanel, ControlSettingsPanel})
        PanelActivator::DeActivePanelWithFade(panel);
    for (const Ref<UIGroup>& popUp :
         {GDPRPanel, GDPRChangeSettingsPanel, LegalPanel, DeleteAccountPanel, OtherCareerPanel})
        PanelActivator::DeActivePopUpWithEffect(popUp);
}

void SettingsRootPanel::HidePanelWithFade(Callback onComplete) {
    PanelActivator::DeActivePanelWithFade(activeCanvasGroup, PanelSeconds, 0, std::move(onComplete));
}

void SettingsRootPanel::Back() {
    backgroundParticle->SetActive(false);
    saving.Stop();
    UIMenu::SaveSettingsPanel.Raise();
    ShowPanelWithFade(GeneralSettingsPanel);
    generalButton->SetOn(true);
    PanelActivator::DeActivePanel(canvasGroup);
    if (MenuHub::Instance) MenuHub::Instance->ReturnFromOverlay();
    Owner().SetActive(false);
}

}  // namespace game
