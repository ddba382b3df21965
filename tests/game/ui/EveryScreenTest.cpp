// What holds for every screen file, present and future: it builds, and its words and buttons fit on every device.
#include "engine/assets/Assets.h"
#include "engine/device/Device.h"
#include "samples/screens/TrialLanguages.h"
#include "tests/game/ui/GameUiTest.h"

namespace game {
namespace {

constexpr float smallestTarget = 88;

class EveryScreen : public GameUiTest {
protected:
    void Inspect(Element& element, const Area& screen, bool scrolls) {
        const Style& style = element.CurrentStyle();
        if (!style.box.visible) return;
        Object& object = element.Owner();
        Text* text = object.Get<Text>();
        const Area area = element.AreaOnCanvas();
        if (text) EXPECT_FALSE(text->IsCut()) << object.Path() << ": " << text->ShownText();
        if (text) EXPECT_GE(style.text.size, 24) << object.Path();
        if (object.Get<Control>())
            EXPECT_GE(std::min(area.size.x, area.size.y) + 2 * style.look.touchMargin, smallestTarget - 0.5f)
                << object.Path();
        if ((text || object.Get<Control>()) && !scrolls)
            EXPECT_EQ(area.Within(screen.Grown(1)).size, Area::Between(area.low, area.High()).size) << object.Path();
        for (Element* child : element.Children()) Inspect(*child, screen, scrolls || style.look.clip);
    }
};

TEST_F(EveryScreen, HoldsInEveryShapeAndLanguage) {
    const LogCapture log(LogLevel::Error);
    AddTrialLanguages();
    for (const std::string& name : Service<Screens>().Names()) {
        // The workshop's, and those that need the whole game round them: the stories inspect these.
        constexpr std::string_view elsewhere[] = {"samples/", "proving/", "layers/all",  "start/initialize", "menu",
                                                  "drive",    "hub/menu", "hub/top-bar", "tutorial/"};
        if (std::ranges::any_of(elsewhere, [&name](std::string_view start) { return name.starts_with(start); }))
            continue;
        Object& canvas = Show(Concat("<include screen='", name, "' active='true'/>"));
        for (const std::string_view language :
             {std::string_view("en"), trialLanguages[0], trialLanguages[1], trialLanguages[2]}) {
            Service<Texts>().Select(language);
            for (const auto& [width, height, notch] : {std::tuple(1920, 1080, 0), {2400, 1080, 130}, {2048, 1536, 0}}) {
                SCOPED_TRACE(Concat(name, " in ", language, " at ", width, " x ", height));
                engine.settings.width = width;
                engine.settings.height = height;
                Service<Device>().cutOut.x = float(notch);
                engine.RunFrames(2);
                ASSERT_TRUE(engine.RunUntil([] { return !Service<Assets>().IsLoading(); }));
                engine.RunFrames();
                Element& whole = *canvas.Get<Element>();
                Inspect(whole, {{0, 0}, whole.Size()}, false);
            }
        }
        Destroy(canvas);
    }
    EXPECT_EQ(log.Count("no icon"), 0) << testing::PrintToString(log.lines);
}

}  // namespace
}  // namespace game
