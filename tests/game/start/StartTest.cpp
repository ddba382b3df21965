#include "engine/assets/Preferences.h"
#include "engine/assets/SceneLoader.h"
#include "engine/device/Device.h"
#include "engine/object/Scene.h"
#include "engine/object/Session.h"
#include "game/backend/caches/PF_Authentication.h"
#include "game/core/events/Error.h"
#include "game/core/events/Splash.h"
#include "game/core/events/UIInitialize.h"
#include "game/core/events/VantScene.h"
#include "game/start/FirstRun.h"
#include "game/start/UIManagerInitialize.h"
#include "game/ui/Consent.h"
#include "game/ui/layers/UIManagerErrorInfo.h"
#include "stories/Robot.h"
#include "tests/game/ui/GameUiTest.h"

namespace game {
namespace {

using namespace std::chrono;

class FirstStart : public UiTest {
protected:
    void Begin() {
        const SceneHandle load = Service<SceneLoader>().Load("Initialize", LoadMode::Single);
        ASSERT_TRUE(engine.RunUntil([&] { return load.IsDone(); }));
        screens = FindFirst<UIManagerInitialize>();
        root = screens->Owner();
    }
    bool Reaches(const Ref<UIGroup>& screen) {
        const bool reached = engine.RunUntil([&] { return screen->interactable; }, 20);
        engine.RunSeconds(0.2);
        return reached;
    }

    Ref<UIManagerInitialize> screens;
};

TEST_F(FirstStart, LeadsFromTheSplashIntoAnAccountAndOnToItsForm) {
    Begin();
    ASSERT_TRUE(Reaches(screens->PrivacyPolicyPanel));
    EXPECT_TRUE(Find("vant").IsLive() && !Find("VideoPanel").IsLive()) << "the whole splash has played";
    EXPECT_FALSE(Consent::IsGiven());
    Tap("agreeButton");
    ASSERT_TRUE(Reaches(screens->AgeLimitPanel));
    Tap("confirmButton");
    ASSERT_TRUE(Reaches(screens->LoginPanel));
    Tap("loginGuest");
    ASSERT_TRUE(Reaches(screens->CreateProfilePanel));

    EXPECT_TRUE(Consent::IsGiven());
    EXPECT_FALSE(GetPfAuthentication().PlayFabId.empty());
    engine.RunSeconds(70);
    EXPECT_TRUE(stories::Robot().CanTap("displayNameInputFiled"))
        << "neither the busy overlay nor the maintenance panel may lie over the form";
}

TEST_F(FirstStart, WithoutAConnectionItSaysSoUntilThatComesBack) {
    Service<Device>().SetReachable(false);
    Vant::Events::Splash::StartSplashAnimation.Add(Object::Create("ear").Add<Element>(),
                                                   [this] { heard.push_back("start"); });
    FindFirst<Element>()->Owner().KeepOverScenes();
    Begin();
    engine.RunSeconds(10);
    const UIGroup& notice = *FindNamed("ConnectionFailedPanel")->Get<UIGroup>();
    EXPECT_EQ(notice.opacity, 1);
    for (const bool reachable : {true, false, true}) {
        Service<Device>().SetReachable(reachable);
        engine.RunFrames(2);
        EXPECT_EQ(notice.opacity, reachable ? 0 : 1);
    }
    EXPECT_THAT(heard, ElementsAre("start"));
    EXPECT_TRUE(Reaches(screens->PrivacyPolicyPanel));

    Service<Device>().SetReachable(false);
    engine.RunFrames(2);
    Vant::Events::Error::ShowEventRootPanel.Raise();
    engine.RunSeconds(1);
    Vant::Events::Error::HideEventCanvas.Raise();
    engine.RunSeconds(1);
    EXPECT_EQ(notice.opacity, 1) << "an error that is closed must not take it away";

    UIManagerErrorInfo::Instance->ShowPanel(UIManagerErrorInfo::Instance->FadePanel);
    Vant::Events::VantScene::SceneGridCurrentActivated.Raise();
    engine.RunSeconds(1);
    EXPECT_EQ(notice.opacity, 1) << "nor must a scene that has loaded";
}

TEST_F(FirstStart, TheAgeGateJudgesTheDateThatItShows) {
    Begin();
    Vant::Events::UIInitialize::ShowAgeLimitPanel.Raise();
    AgeLimitPanel& gate = Find<AgeLimitPanel>("AgeLimitPanel");
    EXPECT_EQ(gate.selectedDate(), 2000y / January / 1);

    const sys_days today = floor<days>(Time::Utc());
    const auto choose = [&](year_month_day date) {
        gate.yearDropdown->SetIndex(int(year_month_day(today).year()) - int(date.year()));
        gate.monthDropdown->SetIndex(int(unsigned(date.month())) - 1);
        gate.dayDropdown->SetIndex(int(unsigned(date.day())) - 1);
    };
    choose(2000y / February / 29);
    gate.yearDropdown->SetIndex(gate.yearDropdown->Index() + 1);
    EXPECT_EQ(gate.selectedDate(), 1999y / February / 28);

    for (const auto& [age, restricted] : {std::pair(4744, 1), {4745, 0}, {0, 1}}) {
        choose(today - days(age));
        gate.confirmButton->Click();
        EXPECT_EQ(Service<Preferences>().GetInt("AgeRestricted", -1), restricted) << age;
    }
}

}  // namespace
}  // namespace game
