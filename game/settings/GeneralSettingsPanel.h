// The general tab: units, gears and camera; linked accounts; the ways to the community and the legal pop-ups.
#pragma once

#include "engine/ui/widgets/Slider.h"
#include "engine/ui/widgets/Toggle.h"
#include "game/ui/VantPanel.h"

namespace game {

/// Like all tabs it changes the cached record at once, and has it saved when the settings ask for it.
class GeneralSettingsPanel : public VantPanel {
    void Created() override;
    void Enabled() override;
    void Started() override;

    void ShowGeneralSettingsPanel();
    void SaveSettingsPanel();
    void ReadToggles(bool on);
    void ReadSensitivity(float value);

    void SetConnectedAccounts();
    void OnConnectedAccountsChanged() { SetConnectedAccounts(); }
    void CheckLoginTypeForButtons();
    void OnGoogleLink() { ShowLinked(*connectedWithGoogleImage); }
    void OnAppleLink() { ShowLinked(*connectedWithAppleImage); }
    void ShowLinked(Object& mark);

    Ref<Button> loginFacebookButton, loginGoogleButton, loginAppleButton;
    Ref<Text> loginFacebookText, loginGoogleText, loginAppleText;
    Ref<Object> connectedWithGoogleImage, connectedWithAppleImage, community;
    Ref<Toggle> KMToggle, MPHToggle, autoShiftingToggle, manuelShiftingToggle;
    Ref<Slider> cameraSensitivitySlider;
    Ref<Button> websiteCommunityButton, instagramCommunityButton, youtubeCommunityButton, moreGamesButton;
    Ref<Button> restorePurchaseButton, deleteAccountButton, legalButton, rateUsButton;
    FIELDS(GeneralSettingsPanel, loginFacebookButton, loginGoogleButton, loginAppleButton, loginFacebookText,
           loginGoogleText, loginAppleText, connectedWithGoogleImage, connectedWithAppleImage, community, KMToggle,
           MPHToggle, autoShiftingToggle, manuelShiftingToggle, cameraSensitivitySlider, websiteCommunityButton,
           instagramCommunityButton, youtubeCommunityButton, moreGamesButton, restorePurchaseButton,
           deleteAccountButton, legalButton, rateUsButton)
};

}  // namespace game
