// Connects the log-in screen with the platform's two sign-in services.
#pragma once

#include <functional>

#include "engine/device/kits/Kits.h"
#include "game/core/Manager.h"

namespace game {

class FacebookAccountModule final : public Tracked {
public:
    FacebookAccountModule();

    bool IsInitialized() const { return initialized; }
    void LogIn();
    void PublishEmail();

private:
    void OnAnswer(const KitResult& token);
    void OnProfile(const KitValues& profile);

    bool initialized = false;
};

class GoogleAccountModule final : public Tracked {
public:
    using CodeHandler = std::function<void(const std::string& serverAuthCode)>;

    GoogleAccountModule();

    /// A failure raises Account.GoogleLoginFailed. A newer sign-in takes the place of one under way.
    void SignIn(CodeHandler onCode, std::function<void()> onFailure = {});
    /// The player has gone another way: an answer that comes late does nothing.
    void Forget() { onCode = nullptr; }
    void PublishEmail();

    std::string email;

private:
    void OnAuthenticated(bool success);
    void OnCode(const KitResult& code);

    CodeHandler onCode;
    std::function<void()> onFailure;
};

/// The modules are ready from their creation: the log-in screen comes long before Init.
class AccountManager final : public ManagerOf<AccountManager> {
public:
    FacebookAccountModule accountFacebook;
    GoogleAccountModule accountGoogle;

private:
    void Enabled() override;

    void LoginWithFacebook();
    void LoginWithGoogle();
    void LoginWithGoogleForLink();
    void PublishEmails();
};

}  // namespace game
