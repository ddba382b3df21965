// The pop-ups of the settings: legal pages, the player's data and consent, and the ways to lose an account.
#pragma once

#include "game/ui/VantPanel.h"

namespace game {

class LegalPopUp : public Component {
    void Created() override;

    Ref<Button> gDPRButton, privacyPolicyButton, termsOfUseButton, closeButton;
    FIELDS(LegalPopUp, gDPRButton, privacyPolicyButton, termsOfUseButton, closeButton)
};

class GDPRPopUp : public Component {
    void Created() override;

    Ref<Text> gdprText;
    Ref<Button> changeSettingsButton, closeButton;
    FIELDS(GDPRPopUp, gdprText, changeSettingsButton, closeButton)
};

/// Agreeing leads on, refusing restarts the game; either way the choice is kept.
class GDPRChangeSettingsPanel : public Component {
    void Enabled() override;
    void ShowGDPRChangeSettingsPanel();
    /// Flips the choice.
    void SetButtons();
    void ShowChoice();
    void Continue();
    void Quit();

    Ref<Text> gdprTitleText, gdprText;
    Ref<Button> agreeButton, continueButton, quitGameButton;
    Ref<Object> agreeImage, disagreeImage;
    FIELDS(GDPRChangeSettingsPanel, gdprTitleText, gdprText, agreeButton, continueButton, quitGameButton, agreeImage,
           disagreeImage)

    bool gdprState = true;
};

/// Its confirm button works only after a countdown.
class DeleteAccountPopUp : public Component {
    void Enabled() override;
    void ShowDeleteAccountPopUpPanel() { Restart(countdownCoroutine, CountDown()); }
    Routine CountDown();
    void WriteCountdown() { countdownText->SetText(Concat(countdown)); }
    void Arm(bool armed);
    void Close();
    void Confirm();

    Ref<Button> closeButton, cancelButton, confirmButton;
    Ref<Object> confirmButtonPassive, confirmButtonActive;
    Ref<Text> countdownText;
    FIELDS(DeleteAccountPopUp, closeButton, cancelButton, confirmButton, confirmButtonPassive, confirmButtonActive,
           countdownText)

    int countdown = 0;
    RoutineHandle countdownCoroutine;
};

/// The games account leads to another career, and only one of the two can go on.
class OtherCareerPopUp : public Component {
    void Enabled() override;
    void Ask(const std::string& serverAuthCode) { gamesAccount = serverAuthCode; }
    void KeepThisOne();
    void PlayTheOther();

    Ref<Button> cancelButton, keepButton, playButton;
    FIELDS(OtherCareerPopUp, cancelButton, keepButton, playButton)

    std::string gamesAccount;
};

}  // namespace game
