#include <random>

#include "engine/ui/Switcher.h"
#include "tests/engine/ui/UiTest.h"

namespace engine {
namespace {

struct Look {
    float opacity;
    bool interactable;
    bool blocksInput;
    float scale = 1;
};

struct GroupCase {
    const char* name;
    Tween (*start)(const Ref<UIGroup>&, float, Fade);
    bool beginsShown;
    Look atStart, halfWay, atEnd;
};

constexpr float Overshoot = 1.0877f;  // of the back-out ease, half way

const GroupCase Operations[] = {
    {"FadeIn", FadeIn, false, {0, false, false}, {0.5f, false, false}, {1, true, true}},
    {"FadeOut", FadeOut, true, {1, false, false}, {0.5f, false, false}, {0, false, false}},
    {"FadeTo 1",
     [](const Ref<UIGroup>& group, float seconds, Fade fade) { return FadeTo(group, 1, seconds, fade); },
     false,
     {0, false, false},
     {0.5f, false, false},
     {1, false, false}},
    {"FadeTo 0",
     [](const Ref<UIGroup>& group, float seconds, Fade fade) { return FadeTo(group, 0, seconds, fade); },
     true,
     {1, true, true},
     {0.5f, true, true},
     {0, true, true}},
    {"PopIn", PopIn, false, {0, false, false, 0.7f}, {0.5f, false, false, 0.7f + 0.3f * Overshoot}, {1, true, true}},
    {"PopOut", PopOut, true, {1, true, true}, {0.5f, true, true, 1 - 0.3f * Overshoot}, {0, false, false}},
    {"TutorialIn", TutorialIn, false, {0, false, true}, {0.5f, false, true}, {1, true, true}},
};

void ExpectLook(const UIGroup& group, const Look& look) {
    EXPECT_NEAR(group.opacity, look.opacity, 0.002f);
    EXPECT_EQ(group.interactable, look.interactable);
    EXPECT_EQ(group.blocksInput, look.blocksInput);
    EXPECT_NEAR(group.Owner().LocalScale().x, look.scale, 0.002f);
}

class Groups : public UiTest {
protected:
    UIGroup& Make(bool shown) {
        UIGroup& group = Object::Create("group").Add<UIGroup>();
        shown ? ShowGroup(group) : HideGroup(group);
        return group;
    }
};

TEST_F(Groups, EachOperationAtStartMiddleAndEnd) {
    for (const GroupCase& operation : Operations) {
        SCOPED_TRACE(operation.name);
        UIGroup& group = Make(operation.beginsShown);
        int done = 0;
        operation.start(group, 0.4f, {.delay = 0.2f, .onDone = [&] { ++done; }});
        ExpectLook(group, operation.atStart);
        engine.RunSeconds(0.18);
        ExpectLook(group, operation.atStart);
        engine.RunSeconds(0.22);
        ExpectLook(group, operation.halfWay);
        engine.RunSeconds(0.22);
        ExpectLook(group, operation.atEnd);
        EXPECT_EQ(done, 1);

        operation.start(nullptr, 0.4f, {.onDone = [&] { ++done; }});
        EXPECT_EQ(done, 2) << "without a group the callback comes at once";
    }
}

TEST_F(Groups, OfAnyTwoTheNewerOwnsTheGroupAndBothReport) {
    for (const GroupCase& first : Operations) {
        for (const GroupCase& second : Operations) {
            for (const double apart : {0.0, 0.1, 0.2}) {
                SCOPED_TRACE(Concat(first.name, ", ", apart, " s, ", second.name));
                UIGroup& group = Make(first.beginsShown);
                heard.clear();
                first.start(group, 0.6f, {.onDone = [&] { heard.push_back("first"); }});
                engine.RunSeconds(apart);
                Look expected = second.atEnd;
                if (std::string_view(second.name).starts_with("FadeTo"))
                    expected = {expected.opacity, group.interactable, group.blocksInput};
                second.start(group, 0.2f, {.onDone = [&] { heard.push_back("second"); }});
                engine.RunSeconds(0.7);
                ExpectLook(group, expected);
                EXPECT_THAT(heard, testing::ElementsAre("second", "first"));
            }
        }
    }
}

TEST_F(Groups, ASceneChangeLeavesALastingPopUpUsable) {
    UIGroup& group = Make(false);
    group.Owner().KeepOverScenes();
    PopIn(group, 0.4f, {.onDone = [&] { heard.push_back("done"); }});
    engine.RunSeconds(0.1);
    KillTweensForSceneChange();
    engine.RunSeconds(1);
    ExpectLook(group, {1, true, true});
    EXPECT_THAT(heard, testing::IsEmpty());
}

TEST_F(Groups, ASwitchToTheShownScreenOnlyTakesItsOverlayAway) {
    UIGroup &screen = Make(false), &overlay = Make(false);
    Switcher switcher;
    switcher.JumpTo(screen);
    switcher.Overlay(overlay);
    int arrivals = 0;
    switcher.SwitchTo(screen, [&] { ++arrivals; });
    for (int frame = 0; frame < 25; ++frame) {
        ExpectLook(screen, {1, true, true});
        engine.RunFrames();
    }
    ExpectLook(overlay, {0, false, false});
    EXPECT_EQ(arrivals, 1);
}

TEST_F(Groups, AfterAnyRushOfSwitchesOnlyTheLastScreenShows) {
    std::vector<UIGroup*> screens;
    for (int i = 0; i < 4; ++i) screens.push_back(&Make(false));
    Switcher switcher;
    std::mt19937 chance(7);
    for (int round = 0; round < 40; ++round) {
        UIGroup* last = nullptr;
        for (int request = 0; request < 5; ++request) {
            if (chance() % 4 == 0) switcher.Overlay(screens[chance() % 4]);
            switcher.SwitchTo(last = screens[chance() % 4]);
            engine.RunFrames(int(chance() % 3) * 7);
        }
        engine.RunSeconds(0.46);
        ASSERT_EQ(switcher.Active(), last);
        for (UIGroup* screen : screens)
            ExpectLook(*screen, screen == last ? Look{1, true, true} : Look{0, false, false});
    }
}

}  // namespace
}  // namespace engine
