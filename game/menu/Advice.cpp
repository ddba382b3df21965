#include "game/menu/Advice.h"

#include "engine/assets/Preferences.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointers.h"
#include "game/menu/HubPopUps.h"
#include "game/menu/UIManagerMenu.h"
#include "game/ui/layers/DialogManager.h"

namespace game {
namespace {

constexpr std::string_view MenuStarts = "MainGarageOpened";

// What an advice's preference holds; nothing is 0.
constexpr int IsHeard = 1;
constexpr int IsOwed = 2;  // its start of the menu has come, but the player left before it was said

/// In each remark, until it is made or its menu ends.
struct Due {
    Due() { ++count; }
    Due(const Due&) = delete;
    ~Due() { --count; }

    static inline int count = 0;
};

/// A screen's own questions stand in a canvas above it. A hint that is still waiting there is none.
bool IsAsking(const Element& screen) {
    const Element* top = Service<Pointers>().ElementAt(screen.CentreOnScreen());
    return top && top->IsInSight() && top->OwnCanvas()->order > screen.OwnCanvas()->order;
}

bool CanSpeakOver(const Ref<UIGroup>& screen) {
    return UIManagerMenu::Instance->IsInFront(screen) && HubPopUps::Instance->HasBeenQuietFor(1) &&
           !IsAsking(screen->OwnElement());
}

Routine Say(Advice advice, Ref<UIGroup> screen) {
    const Due due;
    co_await Seconds(advice.delay);
    co_await Until([advice, screen] { return HasHeard(advice) || CanSpeakOver(screen); });
    if (HasHeard(advice)) co_return;  // the screen was opened twice
    MarkHeard(advice);
    DialogManager::Instance->Say(advice.character, advice.textKey);
}

void GiveInHub(const Advice& advice) { GiveOnce(advice, UIManagerMenu::Instance->MainMenuPanel); }

void GiveFromStart(int start, const Advice& advice) {
    Preferences& preferences = Service<Preferences>();
    if (preferences.GetInt(MenuStarts) == start && !HasHeard(advice)) preferences.SetInt(advice.preference, IsOwed);
    if (preferences.GetInt(advice.preference) == IsOwed) GiveInHub(advice);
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

bool HasHeard(const Advice& advice) { return Service<Preferences>().GetInt(advice.preference) == IsHeard; }

void MarkHeard(const Advice& advice) { Service<Preferences>().SetInt(advice.preference, IsHeard); }

void GiveOnce(const Advice& advice, const Ref<UIGroup>& screen) {
    if (!HasHeard(advice)) UIManagerMenu::Instance->Start(Say(advice, screen));
}

void PraiseInHub(std::string textKey, float delay) {
    // The menu comes in part by part; what tells of its quiet is not there at once.
    const auto canSpeak = [] {
        return HubPopUps::Instance && CanSpeakOver(UIManagerMenu::Instance->MainMenuPanel) && !HubPopUps::HasNews();
    };
    StartRoutine(AsRoutine([=]() -> Routine {
        const Due due;
        co_await Seconds(delay);
        co_await Until(canSpeak);
        DialogManager::Instance->Praise(textKey);
    }));
}

bool IsAdviceDue() { return Due::count > 0; }

void CountMenuStart() { Service<Preferences>().SetInt(MenuStarts, Service<Preferences>().GetInt(MenuStarts) + 1); }

void GiveAdviceDueInHub() {
    GiveInHub(Advice::WelcomeDialog);
    GiveFromStart(5, Advice::Dialog2);
    GiveFromStart(9, Advice::Dialog3);
}

}  // namespace game
