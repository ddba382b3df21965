#include "game/store/PlatformManagers.h"

#include "engine/device/kits/Kits.h"
#include "game/core/events/PlayFab.h"
#include "game/core/events/UIGamePlay.h"
#include "game/core/events/UIMenu.h"

namespace game {

using namespace Vant::Events;

REGISTER_COMPONENT(NotificationManager);
REGISTER_COMPONENT(ReviewManager);
REGISTER_COMPONENT(AppTrackingManager);

namespace {

ReviewPrompt& Prompt() { return *Service<Kits>().review; }

}  // namespace

void NotificationManager::Enabled() {
    Listen(PlayFab::OnLoggedIn, [this] { _notificationAndroidModule.GetTokenAsync(); });
}

void ReviewManager::Enabled() {
    Listen<&ReviewManager::Review>(UIMenu::RateUs);
    Listen<&ReviewManager::Review>(UIGamePlay::ShowAppReview);
    Listen(Prompt().flowAnswered, [](const KitResult& flow) {
        if (flow) Prompt().LaunchFlow(flow.value);
        if (!flow.error.empty()) LOG_ERROR("ReviewErrorCode :", flow.error);
    });
    Listen(Prompt().launchAnswered, [](const KitResult& launch) {
        if (!launch.error.empty()) LOG_ERROR("ErrorReview :", launch.error);
    });
}

void ReviewManager::Review() { Prompt().RequestFlow(); }

}  // namespace game
