// Registers the device's token for push notifications with the backend.
#pragma once

#include "game/backend/PlayFabManager.h"

namespace game {

class PF_Notification final : public BackendService {
public:
    void Init() { initialized = true; }

    void AndroidDevicePushNotificationRegistration(const std::string& deviceToken);
    void RegisterForIOSPushNotification(const std::string& deviceToken);
};

}  // namespace game
