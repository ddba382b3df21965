// What a new player passes on the way in: privacy, age, log-in.
#pragma once

#include "engine/ui/widgets/Dropdown.h"
#include "game/ui/VantPanel.h"

namespace game {

class PrivacyPolicyPanel : public VantPanel {
    void Enabled() override;
    void Agree();

    Ref<Text> privacyPolicyText;
    Ref<Button> agreeButton;
    Ref<Object> agreeImageActive;
    FIELDS(PrivacyPolicyPanel, privacyPolicyText, agreeButton, agreeImageActive)
};

/// Asks for the date of birth, only to tell the ads whether the player is a child.
class AgeLimitPanel : public Component {
public:
    /// Always the one that is shown.
    std::chrono::year_month_day selectedDate() const;

    Ref<Dropdown> dayDropdown, monthDropdown, yearDropdown;
    Ref<Button> confirmButton;
    FIELDS(AgeLimitPanel, dayDropdown, monthDropdown, yearDropdown, confirmButton)

private:
    void Enabled() override;
    void Fill();
    void FitDaysToMonth();
    void Confirm();

    std::vector<int> yearList;
};

class LoginPanel : public VantPanel {
    void Enabled() override;
    void Started() override;
    void WithFacebook();
    void WithGoogle();
    void WithApple();
    void AsGuest();

    Ref<Button> loginFacebook, loginGoogle, loginApple, loginGuest;
    FIELDS(LoginPanel, loginFacebook, loginGoogle, loginApple, loginGuest)
};

/// A backdrop that follows the hour of the device's clock.
class TimeOfDayBackdrop : public Component {
    void Enabled() override;
    void Started() override;

    Ref<Image> backgroundImage;
    FIELDS(TimeOfDayBackdrop, backgroundImage)
};

}  // namespace game
