// What the manager and the mechanic tell a player on the way through the menu.
#pragma once

#include <string_view>

namespace engine {
class Object;
}

namespace game {

struct Advice {
    std::string_view preference;  // notes on the device that it was heard
    float delay = 0;              // seconds
    std::string_view character, textKey;

    static const Advice WelcomeDialog, WelcomeDialogShowroom, WelcomeDialogFastTravel, WelcomeDialogShop,
        WelcomeDialogProfile, CompanyWelcome, CareerWelcome;
    static const Advice Dialog2;  // about upgrades
    static const Advice Dialog3;  // about talents
};

/// The dialog opens after the delay, and once nothing else lies over the menu. If the menu, or the screen that is
/// named, is gone by then, the next occasion brings it.
void GiveOnce(const Advice& advice, engine::Object* screen = nullptr);
/// Neither a pop-up nor a hint has lain over the menu for a moment. False without a menu.
bool CanSpeakInMenu();

/// Some advice waits for a certain start of the menu.
void CountMenuStart();
void GiveAdviceDueInHub();

}  // namespace game
