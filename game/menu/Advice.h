// What the manager and the mechanic tell a player on the way through the menu.
#pragma once

#include <string_view>

#include "engine/ui/UIGroup.h"
#include "records/Record.h"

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

/// The dialog opens after the delay, once nothing else lies over that screen of the menu. Whoever has left it by then
/// hears it on their return.
void GiveOnce(const Advice& advice, const Ref<UIGroup>& screen);
/// From the moment at which its dialog opens, on this device for good.
bool HasHeard(const Advice& advice);
/// Whoever has found out by themselves needn't be told.
void MarkHeard(const Advice& advice);
/// After so many seconds, as soon as the player stands in the hub and nothing has lain over it for a moment. Whoever
/// has driven off by then hears it in the next menu.
void PraiseInHub(std::string textKey, float delay = 0);
/// Something of all this has yet to be said in this menu.
bool IsAdviceDue();

/// Some advice waits for a certain start of the menu.
void CountMenuStart();
void GiveAdviceDueInHub();

}  // namespace game
