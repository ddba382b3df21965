// The three small managers that face the device: push messages, the store's review prompt, and tracking.
#pragma once

#include "game/core/Manager.h"

namespace game {

/// The push service is started by GameManager, and reaches the device without a token of the game's.
class NotificationAndroidModule {
public:
    void Init() {}
    void GetTokenAsync() {}
};

class NotificationManager final : public Manager {
    void Enabled() override;

    NotificationAndroidModule _notificationAndroidModule;
};

/// Whether the prompt is shown is up to the store.
class ReviewManager final : public ManagerOf<ReviewManager> {
public:
    void Review();

private:
    void Enabled() override;
};

class AppTrackingManager final : public ManagerOf<AppTrackingManager> {};

}  // namespace game
