// How the robot gets rid of what the hub opens by itself, as a player who has come to drive would.
#include "game/backend/PF_Profile.h"
#include "game/menu/HubPopUps.h"
#include "game/menu/RedDotUIManager.h"
#include "game/ui/UIManager.h"
#include "stories/Robot.h"
#include "stories/Sight.h"

namespace stories {
namespace {

constexpr float offerSeconds = 0.7f;  // from the hub's entrance until an offer has faded in
constexpr float calendarSeconds = 3;

const std::string calendar = "DailyLoginPanel", proPack = "ProPackPanel", specialOffer = "SpecialOfferPanel";
const std::string achievements = "achievementPanel", closeAchievements = achievements + "/closeButton";

bool LiesIn(const Element& element, const Element& panel) {
    const Element* around = &element;
    while (around && around != &panel) around = around->ParentElement();
    return around != nullptr;
}

bool IsCalendarComing() {
    return game::UIManager::Instance->uiPopupDailyLoginFirst &&
           game::GetPfProfile().profileGeneral->ProfileState == records::ProfileState::Done &&
           game::RedDotUIManager::GetRedDotStatus(game::RedDotKey::DailyLogin);
}

/// The pro pack's ad is closed early, so no balance changes.
Routine Close(Robot& robot, std::string panel) {
    co_await robot.Tap(panel + "/backButton");
    if (panel == specialOffer) co_await robot.Tap("areYouSurePopUpPanel/closeButton");
    if (robot.Shows("demoAd")) co_await robot.Tap("demoAd/closeButton");
    co_await RealSeconds(offerSeconds);  // the calendar may have come between: the caller looks again
}

}  // namespace

Routine Robot::CloseOfferBefore(Target target) {
    if (target.path.starts_with(achievements)) co_return;
    if (CanTap(closeAchievements)) co_return co_await Tap(closeAchievements);
    for (const std::string& panel : {calendar, proPack, specialOffer}) {
        if (target.path.starts_with(panel) || target.path.starts_with("demo")) co_return;
        // The manager may have stepped before it.
        if (Shows(panel) && !target.path.starts_with("dialog") && CanTap("dialogPanel/okButton"))
            co_return co_await Tap("dialogPanel/okButton");
        if (!CanTap(panel + "/backButton")) continue;
        const std::vector<Element*> wanted = FindShown(target.path);
        const auto isInside = [&](const Element* one) { return LiesIn(*one, Find(panel)); };
        // The calendar has things that come later, such as its prize; the special offer hides the hub.
        if (std::ranges::any_of(wanted, isInside) || (wanted.empty() && panel == calendar)) co_return;
        co_return co_await Close(*this, panel);
    }
}

Routine Robot::CloseOffers() {
    co_await RealSeconds(offerSeconds);
    for (float waited = 0; waited < Patience && game::HubPopUps::Instance->IsCelebrating();
         waited += Time::RealDelta()) {
        if (CanTap(closeAchievements)) co_await Tap(closeAchievements);
        co_await NextFrame();
    }
    for (float waited = 0; waited < calendarSeconds && IsCalendarComing(); waited += Time::RealDelta())
        co_await NextFrame();
    co_await RealSeconds(offerSeconds);
    if (Shows("dialogPanel")) {
        co_await Tap("dialogPanel/okButton");
        co_await Gone("dialogPanel");
    }
    for (const std::string& panel : {calendar, proPack, specialOffer})
        if (CanTap(panel + "/backButton")) co_await Close(*this, panel);
}

}  // namespace stories
