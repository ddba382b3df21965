// Events: social log-in, e-mail addresses and account linking.
#pragma once

#include "game/core/Registry.h"

namespace game::Vant::Events::Account {

EVENT(WaitingProcess, bool);
EVENT(FacebookLoggedIn, std::string);
EVENT(FacebookLoginFailed);
EVENT(FacebookEMail, std::string);  // email
EVENT(GoogleLoggedIn, std::string);
EVENT(GoogleLoginFailed);
EVENT(GoogleEMail, std::string);  // email
EVENT(AppleLoggedIn, std::string);
EVENT(AppleLink, std::string);
EVENT(OnAppleLink);
EVENT(GoogleLink, std::string);
EVENT(OnGoogleLink);
EVENT(GoogleLinkTaken, std::string);  // by another career; serverAuthCode

}  // namespace game::Vant::Events::Account
