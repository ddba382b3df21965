#include "game/settings/LegalPopUps.h"

#include "game/backend/caches/PF_Authentication.h"
#include "game/core/Deployment.h"
#include "game/core/events/Account.h"
#include "game/core/events/UIMenu.h"
#include "game/ui/Consent.h"
#include "game/ui/widgets/Links.h"

namespace game {

namespace UIMenu = Vant::Events::UIMenu;

REGISTER_COMPONENT(LegalPopUp);
REGISTER_COMPONENT(GDPRPopUp);
REGISTER_COMPONENT(GDPRChangeSettingsPanel);
REGISTER_COMPONENT(DeleteAccountPopUp);
REGISTER_COMPONENT(OtherCareerPopUp);

void LegalPopUp::Created() {
    LinkToEvent(*gDPRButton, UIMenu::ShowGDPRPopUpPanel);
    LinkToEvent(*closeButton, UIMenu::ShowSettingsPanel);
    // One page holds both.
    LinkToPage(*privacyPolicyButton, Service<Deployment>().VANT_PRIVACY_POLICY_LINK);
    LinkToPage(*termsOfUseButton, Service<Deployment>().VANT_PRIVACY_POLICY_LINK);
}

void GDPRPopUp::Created() {
    LinkToEvent(*changeSettingsButton, UIMenu::ShowGDPRChangeSettingsPanel);
    LinkToEvent(*closeButton, UIMenu::ShowSettingsPanel);
}

void GDPRChangeSettingsPanel::Enabled() {
    Listen<&GDPRChangeSettingsPanel::ShowGDPRChangeSettingsPanel>(UIMenu::ShowGDPRChangeSettingsPanel);
    Listen<&GDPRChangeSettingsPanel::SetButtons>(agreeButton->onClick);
    Listen<&GDPRChangeSettingsPanel::Continue>(continueButton->onClick);
    Listen<&GDPRChangeSettingsPanel::Quit>(quitGameButton->onClick);
}

void GDPRChangeSettingsPanel::ShowGDPRChangeSettingsPanel() {
    gdprState = Consent::IsGiven();
    ShowChoice();
}

void GDPRChangeSettingsPanel::SetButtons() {
    gdprState = !gdprState;
    ShowChoice();
}

void GDPRChangeSettingsPanel::ShowChoice() {
    const bool withdraws = Consent::IsGiven() && !gdprState;
    agreeImage->SetActive(gdprState);
    continueButton->Owner().SetActive(!withdraws);
    disagreeImage->SetActive(!gdprState);
    quitGameButton->Owner().SetActive(withdraws);
}

void GDPRChangeSettingsPanel::Continue() {
    Consent::Set(gdprState);
    UIMenu::ShowGDPRPopUpPanel.Raise();
}

void GDPRChangeSettingsPanel::Quit() {
    Consent::Set(false);
    UIMenu::OnApplicationQuit.Raise();
}

void DeleteAccountPopUp::Enabled() {
    Listen<&DeleteAccountPopUp::ShowDeleteAccountPopUpPanel>(UIMenu::ShowDeleteAccountPopUpPanel);
    Listen<&DeleteAccountPopUp::Close>(closeButton->onClick);
    Listen<&DeleteAccountPopUp::Close>(cancelButton->onClick);
    Listen<&DeleteAccountPopUp::Confirm>(confirmButton->onClick);
}

Routine DeleteAccountPopUp::CountDown() {
    Arm(false);
    for (countdown = 5; countdown >= 0; --countdown) {
        WriteCountdown();
        co_await Seconds(1);
    }
    Arm(true);
}

void DeleteAccountPopUp::Arm(bool armed) {
    confirmButtonPassive->SetActive(!armed);
    confirmButtonActive->SetActive(armed);
    confirmButton->SetInteractable(armed);
}

void DeleteAccountPopUp::Close() {
    UIMenu::ShowSettingsPanel.Raise();
    countdownCoroutine.Stop();
}

void DeleteAccountPopUp::Confirm() { UIMenu::DeleteAccount.Raise(); }

void OtherCareerPopUp::Enabled() {
    Listen<&OtherCareerPopUp::Ask>(Vant::Events::Account::GoogleLinkTaken);
    Listen<&OtherCareerPopUp::KeepThisOne>(keepButton->onClick);
    Listen<&OtherCareerPopUp::PlayTheOther>(playButton->onClick);
    Listen(cancelButton->onClick, [] { UIMenu::ShowSettingsPanel.Raise(); });
}

void OtherCareerPopUp::KeepThisOne() {
    UIMenu::ShowSettingsPanel.Raise();
    GetPfAuthentication().TakeGoogleAccount(gamesAccount);
}

void OtherCareerPopUp::PlayTheOther() { GetPfAuthentication().ChangeToGoogleAccount(gamesAccount); }

}  // namespace game
