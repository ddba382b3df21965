// The starts after the first, as a player sees them: only what is on the screen is looked at and tapped.
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/object/Scene.h"
#include "engine/object/Session.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/Ui.h"
#include "game/backend/PF_Authentication.h"
#include "tests/game/support/RunningGame.h"

namespace game {
namespace {

Element& ButtonIn(std::string_view panel, std::string_view button) {
    return *FindNamed(panel)->FindBelow(button)->Get<Element>();
}

bool IsOffered(std::string_view panel, std::string_view button) {
    if (!FindNamed(panel)) return false;
    const Element& element = ButtonIn(panel, button);
    const Element* topmost = Service<Pointers>().ElementAt(element.CentreOnScreen());
    return element.IsInteractable() && topmost && topmost->Owner().IsOrIsBelow(element.Owner());
}

bool Offers(RunningGame& game, std::string_view panel, std::string_view button, double seconds = 10) {
    return game.engine.RunUntil([&] { return IsOffered(panel, button); }, seconds);
}

void Tap(RunningGame& game, std::string_view panel, std::string_view button, double seconds = 10) {
    ASSERT_TRUE(Offers(game, panel, button, seconds)) << panel << " does not offer " << button;
    Service<Input>().Tap(ButtonIn(panel, button).CentreOnScreen());
    game.engine.RunFrames(3);
}

TEST(LaterStart, LogsInByItselfAndAsksNothingAgain) {
    for (const char* wayIn : {"loginGuest", "loginGoogle"}) {
        SCOPED_TRACE(wayIn);
        const TemporaryFolder saves;
        std::string player;
        {
            RunningGame first(saves.path);
            first.Launch();
            Tap(first, "PrivacyPolicyPanel", "agreeButton");
            Tap(first, "AgeLimitPanel", "confirmButton");
            Tap(first, "LoginPanel", wayIn);
            ASSERT_TRUE(Offers(first, "CreateProfilePanel", "driveButton"));
            player = GetPfAuthentication().PlayFabId;
        }
        RunningGame second(saves.path);
        second.Launch();
        EXPECT_TRUE(Offers(second, "CreateProfilePanel", "driveButton", 7.5));
        EXPECT_EQ(GetPfAuthentication().PlayFabId, player);
        EXPECT_THAT(second.heard, testing::IsEmpty());
    }
}

TEST(LaterStart, AFailedLogInEndsAtTheMaintenancePanelWhoseRetryLeadsIn) {
    for (const auto fault : {server::Fault::Transport, server::Fault::Silence}) {
        RunningGame game;
        game.Become("new");
        game.Break("LoginWithDevice", fault);
        Service<Session>().Open(*PlayableEntry::Find("game"));
        if (fault == server::Fault::Transport) Tap(game, "errorPanelTextButton", "exitButton");
        Tap(game, "MaintenancePanel", "retryButton", 62);
        EXPECT_TRUE(Offers(game, "CreateProfilePanel", "driveButton"));
    }
}

TEST(LaterStart, WaitsBehindTheNoticeUntilTheConnectionIsBack) {
    RunningGame game;
    game.Become("new");
    Service<Device>().SetReachable(false);
    game.Launch();
    Tap(game, "ConnectionFailedPanel", "retryButton");
    EXPECT_FALSE(Offers(game, "ConnectionFailedPanel", "retryButton", 4.5));
    EXPECT_TRUE(Offers(game, "ConnectionFailedPanel", "retryButton", 1));
    EXPECT_FALSE(Offers(game, "CreateProfilePanel", "driveButton"));
    Service<Device>().SetReachable(true);
    EXPECT_TRUE(Offers(game, "CreateProfilePanel", "driveButton"));
}

}  // namespace
}  // namespace game
