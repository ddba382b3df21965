// The starts after the first, as a player sees them: only what is on the screen is looked at and tapped.
#include "engine/assets/Preferences.h"
#include "engine/device/Device.h"
#include "engine/device/kits/KitScript.h"
#include "engine/object/Session.h"
#include "game/backend/caches/PF_Authentication.h"
#include "game/core/GameConst.h"
#include "records/calls/Calls.h"
#include "server/script/Profiles.h"
#include "stories/Books.h"
#include "stories/hub/Hub.h"
#include "tests/game/support/RunningGame.h"

namespace game {
namespace {

bool Offers(RunningGame& game, std::string_view panel, std::string_view button, double seconds = 10) {
    return game.engine.RunUntil([&] { return game.robot.CanTap(Concat(panel, "/", button)); }, seconds);
}

void Tap(RunningGame& game, std::string_view panel, std::string_view button, float seconds = 10) {
    Play(game.engine, game.robot.Tap(Concat(panel, "/", button), seconds));
}

void TapGamesAccount(RunningGame& game, std::string_view panel, std::string_view button) {
    Tap(game, panel, button);
    Tap(game, "demoQuestion", "yesButton");
}

TEST(LaterStart, LogsInByItselfAndAsksNothingAgain) {
    for (const bool isGuest : {true, false}) {
        SCOPED_TRACE(isGuest);
        const TemporaryFolder saves;
        std::string player;
        {
            RunningGame first(saves.path);
            first.Launch();
            Tap(first, "PrivacyPolicyPanel", "agreeButton");
            Tap(first, "AgeLimitPanel", "confirmButton");
            isGuest ? Tap(first, "LoginPanel", "loginGuest") : TapGamesAccount(first, "LoginPanel", "loginGoogle");
            ASSERT_TRUE(Offers(first, "CreateProfilePanel", "displayNameInputFiled"));
            player = GetPfAuthentication().PlayFabId;
        }
        RunningGame second(saves.path);
        second.Launch();
        EXPECT_TRUE(Offers(second, "CreateProfilePanel", "displayNameInputFiled", 7.5));
        EXPECT_EQ(GetPfAuthentication().PlayFabId, player);
        EXPECT_THAT(second.heard, testing::IsEmpty());
    }
}

TEST(LaterStart, AFailedSignInLeavesTheChoiceToThePlayer) {
    RunningGame game;
    game.Become("new");
    Service<Preferences>().SetInt(GameConst::AUTO_LOGIN_TYPE_KEY, int(AutoLoginType::Google));
    Service<KitScript>().rules = {{"GamesLogin.Authenticate", KitAnswer::Failure}};
    game.Launch();
    Tap(game, "LoginPanel", "loginGuest");
    EXPECT_TRUE(Offers(game, "CreateProfilePanel", "displayNameInputFiled"));
}

TEST(LaterStart, WhoGetsTiredOfASignInPlaysAsAGuest) {
    RunningGame game;
    Service<KitScript>().rules = {{.call = "GamesLogin.Authenticate", .delay = 5}};
    game.Launch();
    Tap(game, "PrivacyPolicyPanel", "agreeButton");
    Tap(game, "AgeLimitPanel", "confirmButton");
    TapGamesAccount(game, "LoginPanel", "loginGoogle");
    Tap(game, "LoginPanel", "loginGuest");
    EXPECT_TRUE(Offers(game, "CreateProfilePanel", "displayNameInputFiled"));
    game.engine.RunSeconds(6);
    EXPECT_EQ(std::ranges::count(game.calls, "LoginWithGamesCode"), 0) << "a late sign-in must not change the account";
}

TEST(LaterStart, AGuestWhoseGamesAccountHasACareerChoosesWhichGoesOn) {
    for (const std::string choice : {"cancelButton", "keepButton", "playButton"}) {
        SCOPED_TRACE(choice);
        RunningGame game;
        game.Become("starter");
        const wire::LoginRequest gamesAccount{.ServerAuthCode = "games-" + Service<Device>().UniqueId()};
        std::string other;
        {
            server::ScriptedPlayer elsewhere(EmbeddedTransport::UsualOptions());
            server::PlayProfile(elsewhere, "company", "another device");
            elsewhere.Call("LinkGamesAccount", wire::LinkRequest{gamesAccount.ServerAuthCode});
            other = elsewhere.LogIn("another device").PlayFabId.Str();
        }
        const auto reachHub = [&] {
            Play(game.engine, game.robot.ReachMenu());
            Play(game.engine, stories::StandInHub(game.robot));
        };
        Service<Session>().Open(*PlayableEntry::Find("game"));
        reachHub();
        const std::string own = GetPfAuthentication().PlayFabId;
        Tap(game, "topBar", "settingsButton");
        TapGamesAccount(game, "GeneralSettingsPanel", "loginGoogleButton");
        Tap(game, "OtherCareerPanel", choice);
        game.engine.RunSeconds(1);
        if (choice == "playButton") reachHub();
        EXPECT_EQ(GetPfAuthentication().PlayFabId, choice == "playButton" ? other : own);
        const auto books = stories::Books::Ask();
        game.Settle();
        EXPECT_THAT(books->Differences(), testing::IsEmpty());

        std::string owner;
        Backend().Call<wire::LoginReply>(calls::LoginWithGamesCode, AskedBy::Game, gamesAccount,
                                         [&](wire::LoginReply& reply) { owner = reply.PlayFabId.Str(); });
        game.Settle();
        EXPECT_EQ(owner, choice == "keepButton" ? own : other);
        EXPECT_THAT(game.heard, testing::IsEmpty());
    }
}

TEST(LaterStart, AFailedLogInEndsAtTheMaintenancePanelWhoseRetryLeadsIn) {
    for (const auto fault : {server::Fault::Context, server::Fault::Silence}) {
        RunningGame game;
        game.Become("new");
        game.Break("LoginWithDevice", fault);
        Service<Session>().Open(*PlayableEntry::Find("game"));
        if (fault == server::Fault::Context) Tap(game, "errorPanelTextButton", "exitButton");
        Tap(game, "MaintenancePanel", "retryButton", 62);
        EXPECT_TRUE(Offers(game, "CreateProfilePanel", "displayNameInputFiled"));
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
    EXPECT_FALSE(Offers(game, "CreateProfilePanel", "displayNameInputFiled"));
    Service<Device>().SetReachable(true);
    EXPECT_TRUE(Offers(game, "CreateProfilePanel", "displayNameInputFiled"));
}

}  // namespace
}  // namespace game
