// What holds for every screen file, present and future: it builds, and its words and buttons fit on every device.
#include "engine/assets/Assets.h"
#include "engine/device/Device.h"
#include "game/profile/TutorialManager.h"
#include "samples/screens/TrialLanguages.h"
#include "stories/Inspection.h"
#include "tests/game/ui/GameUiTest.h"

namespace game {
namespace {

using EveryScreen = GameUiTest;

TEST_F(EveryScreen, HoldsInEveryShapeAndLanguage) {
    const LogCapture log(LogLevel::Error);
    AddTrialLanguages();
    Show("<box/>").Add<TutorialManager>();
    for (const std::string& name : Service<Screens>().Names()) {
        // The workshop's, and those that need the whole game round them: the stories inspect these.
        constexpr std::string_view Elsewhere[] = {
            "samples/",      "proving/", "layers/all",      "start/initialize", "menu",
            "drive",         "hub/menu", "missions/",       "online/",          "hub/top-bar",
            "tutorial/skip", "garage/m", "garage/showroom", "garage/customize"};
        if (std::ranges::any_of(Elsewhere, [&name](std::string_view start) { return name.starts_with(start); }))
            continue;
        Object& canvas = Show(Concat("<include screen='", name, "' active='true'/>"));
        for (const std::string_view language :
             {std::string_view("en"), TrialLanguages[0], TrialLanguages[1], TrialLanguages[2]}) {
            Service<Texts>().Select(language);
            for (const auto& [width, height, notch] : {std::tuple(1920, 1080, 0), {2400, 1080, 130}, {2048, 1536, 0}}) {
                SCOPED_TRACE(Concat(name, " in ", language, " at ", width, " x ", height));
                engine.settings.width = width;
                engine.settings.height = height;
                Service<Device>().cutOut.x = float(notch);
                engine.RunFrames(2);
                ASSERT_TRUE(engine.RunUntil([] { return !Service<Assets>().IsLoading(); }));
                engine.RunFrames();
                EXPECT_THAT(stories::LayoutFaults(*canvas.Get<Element>(), stories::Inspecting::HiddenGroupsToo),
                            testing::IsEmpty());
            }
        }
        Destroy(canvas);
    }
    EXPECT_EQ(log.Count("no icon"), 0) << testing::PrintToString(log.lines);
}

}  // namespace
}  // namespace game
