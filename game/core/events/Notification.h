// Events: push-registration device tokens.
#pragma once

#include "game/core/Registry.h"

namespace game::Vant::Events::Notification {

EVENT(AppleDeviceToken, std::string);    // deviceToken
EVENT(AndroidDeviceToken, std::string);  // deviceToken

}  // namespace game::Vant::Events::Notification
