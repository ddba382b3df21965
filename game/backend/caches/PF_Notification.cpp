#include "game/backend/caches/PF_Notification.h"

#include "game/backend/wire/BackendClient.h"
#include "records/calls/Calls.h"

namespace game {
namespace {

void Register(const wire::PushRequest& request) {
    Backend().Call(calls::RegisterPush, AskedBy::Game, request,
                   [](wire::Nothing&) { LOG_INFO("Push Registration Successful"); });
}

}  // namespace

void PF_Notification::AndroidDevicePushNotificationRegistration(const std::string& deviceToken) {
    Register({"Android", deviceToken, "Push notifications registered successfully"});
}

void PF_Notification::RegisterForIOSPushNotification(const std::string& deviceToken) { Register({"iOS", deviceToken}); }

}  // namespace game
