#include "engine/device/Device.h"
#include "engine/ui/draw/UiRenderer.h"
#include "engine/ui/widgets/RowList.h"
#include "engine/ui/widgets/ScrollView.h"
#include "tests/engine/ui/UiTest.h"

namespace engine {
namespace {

class Layouts : public UiTest {
protected:
    Vec4 Place(std::string_view id) {
        const Area area = Find(id).AreaOnCanvas();
        return glm::round(Vec4(area.low, area.size));
    }
};

TEST_F(Layouts, PlacesAnElement) {
    const std::pair<const char*, Vec4> cases[] = {
        {R"(<box id="it" right="safe" bottom="40" size="420 128"/>)", {1436, 912, 420, 128}},
        {R"(<box id="it" left="50%-600" width="1200" height="10%"/>)", {360, 486, 1200, 108}},
        {R"(<box id="it" x="100" y="100%" pivot="0 1" width="90" aspect="0.9"/>)", {100, 980, 90, 100}},
        {R"(<row inset="0 0 auto" padding="10" gap="20"><box size="100"/><box id="it" grow="3" height="50"/><box grow="1"/></row>)",
         {130, 35, 1320, 50}},
        {R"(<row top="0" width="1000" justify="between"><box size="100"/><box size="9" active="false"/><box id="it" size="100"/>
            <box size="9" visible="false"/><box size="100"/></row>)",
         {910, 0, 100, 100}},
        {R"(<column gap="10"><box height="70"/><box id="it" grow="1" margin="0 20"/><box height="90"/></column>)",
         {20, 80, 1880, 900}},
        {R"(<grid left="0" top="0" width="500" cell-width="150" gap="10"><box height="40" repeat="4"/><box id="it" height="40"/></grid>)",
         {170, 50, 160, 40}},
        {R"(<column id="it" left="0" top="0" padding="5"><row gap="4"><box size="30 20" repeat="2"/></row><box height="7"/></column>)",
         {0, 0, 74, 37}},
        {R"(<text id="it" left="0" top="0" width="300" font-size="30" line-height="2">one two three four five six</text>)",
         {0, 0, 300, 120}},
    };
    for (const auto& [xml, place] : cases) {
        Object& screen = Show(xml);
        EXPECT_EQ(Concat(Place("it").x, " ", Place("it").y, " ", Place("it").z, " ", Place("it").w),
                  Concat(place.x, " ", place.y, " ", place.z, " ", place.w))
            << xml;
        Destroy(screen);
    }
}

TEST_F(Layouts, FollowsTheScreenTheNotchAndTheReferenceSize) {
    Canvas& canvas = *Show(R"(<box id="it" right="safe" bottom="0" size="100"/>)").Get<Canvas>();
    engine.settings.width = 1024;
    engine.settings.height = 768;
    engine.RunFrames();
    EXPECT_EQ(Place("it"), Vec4(1756, 1340, 100, 100));

    engine.settings.width = 1600;
    engine.settings.height = 720;
    Service<Device>().cutOut.x = 80;
    engine.RunFrames();
    EXPECT_EQ(Place("it"), Vec4(2400 - 144 - 100, 980, 100, 100));

    canvas.referenceSize *= 2;
    engine.RunFrames();
    EXPECT_EQ(Place("it").y, 2060);
}

TEST_F(Layouts, FollowsTheTreeAndTheStates) {
    Show(R"(<style for="tall:on box" height="300"/>
            <column id="list" class="tall"><box id="a" min-height="100"/><box id="b" min-height="100" active="false"/></column>)");
    Find("list").Set(state::on);
    engine.RunFrames();
    Find("b").Owner().SetActive(true);
    Find("b").Owner().SetSiblingIndex(0);
    Find("a").LayoutNow();
    EXPECT_EQ(Place("a"), Vec4(0, 300, 1920, 300));
}

TEST_F(Layouts, ScrollingAListAllocatesNothingAndPaintsOnlyWhatShows) {
    Canvas& canvas =
        *Show(
             R"(<scroll id="view"><list id="list"><template><list-row><h3>Timber</h3></list-row></template></list></scroll>)")
             .Get<Canvas>();
    Find<RowList>("list").Resize(200);
    Swipe({300, 900}, {0, -600}, 6);
    for (int frame = 0; frame < 30; ++frame, engine.RunFrames()) Service<UiRenderer>().Paint(canvas);

    const float before = Find<ScrollView>("view").Offset().y;
    const QuadList* painted = nullptr;
    EXPECT_EQ(0, CountAllocations([&] {
                  for (int frame = 0; frame < 20; ++frame, engine.RunFrames())
                      painted = &Service<UiRenderer>().Paint(canvas);
              }));
    EXPECT_GT(Find<ScrollView>("view").Offset().y, before + 100);
    EXPECT_LT(painted->vertices.size() / 4, 200u);
    EXPECT_LE(painted->batches.size(), 2u);
}

}  // namespace
}  // namespace engine
