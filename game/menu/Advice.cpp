#include "game/menu/Advice.h"

#include "engine/assets/Preferences.h"
#include "game/menu/HubPopUps.h"
#include "game/ui/MenuHub.h"
#include "game/ui/layers/DialogManager.h"

namespace game {
namespace {

constexpr std::string_view menuStarts = "MainGarageOpened";

Routine Say(Advice advice, Ref<Component> place) {
    co_await Seconds(advice.delay);
    co_await Until([] { return HubPopUps::Instance->HasBeenQuietFor(1); });
    if (!place || !place->Owner().IsActiveInHierarchy()) co_return;
    DialogManager::Instance->Say(advice.character, advice.textKey);
}

}  // namespace

const Advice Advice::WelcomeDialog{"MainMenuWelcomeDialog", 5, "Manager", "advice_welcome"};
const Advice Advice::WelcomeDialogShowroom{"ShowroomWelcome", 7, "Manager", "advice_showroom"};
const Advice Advice::WelcomeDialogFastTravel{"FastTravelWelcome", 2, "Manager", "advice_fast_travel"};
const Advice Advice::WelcomeDialogShop{"ShopWelcome", 1, "MechanicGirl", "advice_shop"};
const Advice Advice::WelcomeDialogProfile{"ProfileWelcomeDialog", 1, "Manager", "advice_profile"};
const Advice Advice::CompanyWelcome{"CompanyWelcome", 5, "MechanicGirl", "advice_company"};
const Advice Advice::CareerWelcome{"CareerMissionWelcomeDialog", 1, "Manager", "career_welcome"};
const Advice Advice::Dialog2{"MainMenuCustomizeDialog", 2, "Manager", "advice_upgrades"};
const Advice Advice::Dialog3{"MainMenuTalentDialog", 2, "Manager", "advice_talents"};

void Give(const Advice& advice, Component* screen) {
    MenuHub::Instance->Start(Say(advice, screen ? screen : &*MenuHub::Instance));
}

void GiveOnce(const Advice& advice, Component* screen) {
    Preferences& preferences = Service<Preferences>();
    if (preferences.GetInt(advice.preference) != 0) return;
    preferences.SetInt(advice.preference, 1);
    Give(advice, screen);
}

void CountMenuStart() { Service<Preferences>().SetInt(menuStarts, Service<Preferences>().GetInt(menuStarts) + 1); }

void GiveAdviceDueInHub() {
    const int starts = Service<Preferences>().GetInt(menuStarts);
    GiveOnce(Advice::WelcomeDialog);
    if (starts == 5) GiveOnce(Advice::Dialog2);
    if (starts == 9) GiveOnce(Advice::Dialog3);
}

}  // namespace game
