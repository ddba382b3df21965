#include "game/ui/start/UIManagerInitialize.h"

#include "game/core/GameManager.h"
#include "game/core/events/PlayFab.h"
#include "game/core/events/UIInitialize.h"
#include "game/ui/start/Splash.h"

namespace game {

using namespace Vant::Events::UIInitialize;

REGISTER_COMPONENT(UIManagerInitialize);

void UIManagerInitialize::Enabled() {
    using Self = UIManagerInitialize;
    Listen<&Self::OnInitialized>(Vant::Events::PlayFab::OnInitialized);
    Listen<&Self::SwitchTo<&Self::PrivacyPolicyPanel>>(ShowPrivacyPanel);
    Listen<&Self::SwitchTo<&Self::AgeLimitPanel>>(PrivacyPanelAgree);
    Listen<&Self::SwitchTo<&Self::AgeLimitPanel>>(ShowAgeLimitPanel);
    Listen<&Self::SwitchTo<&Self::LoginPanel>>(ShowLoginPanel);
    Listen<&Self::SwitchTo<&Self::ForceUpdatePanel>>(ShowAppVersionForcePanel);
    Listen<&Self::SwitchTo<&Self::ForceUpdatePanel>>(ShowAppVersionOptionalPanel);
    Listen<&Self::SwitchTo<&Self::SplashPanel>>(ContinueAppVersion);
    Listen<&Self::SwitchTo<&Self::CreateProfilePanel>>(ShowCreateProfilePanel);
    Listen<&Self::SwitchTo<&Self::CreateProfileSelectionPanel>>(ShowCreateProfileSelectionPanel);
    Listen<&Self::SwitchTo<&Self::FirstGarageMapPanel>>(ShowFirstGarageMapPanel);
    Listen<&Self::SwitchTo<&Self::FadePanel>>(CreateProfile);
    Listen<&Self::ShowDownloadPanel>(Vant::Events::UIInitialize::ShowDownloadPanel);
    Listen<&Self::CloseDownloadPanel>(Vant::Events::UIInitialize::CloseDownloadPanel);
}

void UIManagerInitialize::ShowPanelWithFade(const Ref<UIGroup>& target) {
    if (SplashPanel == activeCanvasGroup()) Vant::Events::UIInitialize::CloseDownloadPanel.Raise();
    switcher.SwitchTo(target);
}

Routine UIManagerInitialize::OnInitialized(ProfileState state) {
    if (state == ProfileState::None) {
        co_await Seconds(1);
    } else {
        co_await Until([] { return GameManager::Instance->HasStoreAnswered(); });
    }
    co_await Until([] { return SplashManager::Instance->IsInitialized(); });

    LOG_INFO("OnInitialized: ", NameOf(state));
    if (state == ProfileState::None) ShowPrivacyPanel.Raise();
    if (state == ProfileState::Login) ShowLoginPanel.Raise();
    if (state == ProfileState::Create) ShowCreateProfilePanel.Raise();
}

}  // namespace game
