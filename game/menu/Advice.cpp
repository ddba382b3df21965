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
    DialogManager::Instance->OpenDialog(advice.character, advice.headline, advice.content);
}

}  // namespace

const Advice Advice::WelcomeDialog{
    "MainMenuWelcomeDialog", 5, "Manager", "WELCOME TO TOWN ROOKIE!",
    "I'm the manager around here. Let's start our first mission and then buy our first truck! Then, I'll guide you so "
    "that you can grow your company and conquer the roads!"};
const Advice Advice::WelcomeDialogShowroom{
    "ShowroomWelcome", 7, "Manager", "BUY YOUR FIRST TRUCK!",
    "This is the truck dealership. We have all kinds of trucks for different capabilities. Now, time to get your first "
    "truck!"};
const Advice Advice::WelcomeDialogFastTravel{
    "FastTravelWelcome", 2, "Manager", "WANNA GO FAST?",
    "Here, you can travel around the world rapidly. Just click on the blue icons, you'll need to pay a small fee!"};
const Advice Advice::WelcomeDialogShop{
    "ShopWelcome", 1, "MechanicGirl", "WELCOME TO THE SHOP!",
    "Let's get exciting things from here! You can buy cash, diamonds, exclusive characters and more!"};
const Advice Advice::WelcomeDialogProfile{
    "ProfileWelcomeDialog", 1, "Manager", "IMPROVE YOUR TALENTS",
    "If you want to carry heavier loads that require special skills, you need to improve your talents here. You can "
    "gain talent points by leveling up!"};
const Advice Advice::CompanyWelcome{
    "CompanyWelcome", 5, "MechanicGirl", "GOOD TO SEE YOU AROUND HERE!",
    "I'm the mechanic. You can customize and upgrade your trucks here. Get creative and show off your style to "
    "everyone!"};
const Advice Advice::Dialog2{
    "MainMenuCustomizeDialog", 2, "Manager", "CUSTOMIZE & UPGRADE YOUR TRUCKS",
    "If you want to get better in this world, you'll need a better truck! Upgrading helps you go faster and handle "
    "heavy loads better!"};
const Advice Advice::Dialog3{
    "MainMenuTalentDialog", 2, "Manager", "IMPROVE YOUR TALENTS",
    "To carry heavier trailers that require special driving skills, go to profile on top left corner and improve your "
    "talents there. After that, you can see new trailers showing up in the career missions list!"};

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
